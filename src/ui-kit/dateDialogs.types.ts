export type DateDialogOptions = {mode: 'date' | 'time'; value: Date; minimumDate?: Date; maximumDate?: Date}

/** Opens a date or time dialog. Resolves with the picked date, or with undefined if the user closed the dialog. */
export type OpenDateDialog = (options: DateDialogOptions) => Promise<Date | undefined>
