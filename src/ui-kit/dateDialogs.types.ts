export type DateDialogOptions = {mode: 'date' | 'time'; value: Date; minimumDate?: Date; maximumDate?: Date}

/** Resolves with the picked date, or with nothing when the user dismissed the dialog. */
export type OpenDateDialog = (options: DateDialogOptions) => Promise<Date | undefined>
