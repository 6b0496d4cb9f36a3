import {toDate, type DateInput} from './toDate'

export type LocaleSettingsRecord = {locale: string; unit: string; temperature: string; timezone: string}

const DEFAULTS: Readonly<LocaleSettingsRecord> = {
  locale: 'en-US',
  unit: 'imperial',
  temperature: 'F',
  timezone: 'America/Chicago',
}

const settings = {...DEFAULTS}
const FIELDS = ['locale', 'unit', 'temperature', 'timezone'] as const

type Changes = {[Field in keyof LocaleSettingsRecord]?: string | null}

/** How the app writes dates and quantities for the signed-in user. The sign-in sets this; screens only read it. */
export const LocaleSettings = {
  /** Returns the settings. Later changes are visible in the returned object. */
  get: (): Readonly<LocaleSettingsRecord> => settings,
  locale: () => settings.locale,
  unit: () => settings.unit,
  /** Changes the settings. An empty or missing value leaves its setting as it is. */
  set(changes: Changes) {
    for (const field of FIELDS) settings[field] = changes[field] || settings[field]
  },
  /** Restores the defaults, so that the next user does not get the settings of the last user. */
  reset: () => void Object.assign(settings, DEFAULTS),
}

// Keep the formatters: making one costs far more than using it, and long lists need the same few again and again.
const formatters = new Map<string, Intl.DateTimeFormat>()

function formatterFor(locale: string, options: Intl.DateTimeFormatOptions) {
  const key = `${locale} ${JSON.stringify(options)}`
  const formatter = formatters.get(key) ?? makeFormatter(locale, options)
  formatters.set(key, formatter)
  return formatter
}

const works = (locale: string, options?: Intl.DateTimeFormatOptions) => {
  try {
    new Intl.DateTimeFormat(locale, options)
    return true
  } catch {
    return false
  }
}

/** Makes a formatter. If this device does not know the locale or the time zone from the server, the default is used. */
function makeFormatter(locale: string, options: Intl.DateTimeFormatOptions) {
  try {
    return new Intl.DateTimeFormat(locale, options)
  } catch {
    return new Intl.DateTimeFormat(works(locale) ? locale : DEFAULTS.locale, {
      ...options,
      timeZone: works(DEFAULTS.locale, {timeZone: options.timeZone}) ? options.timeZone : DEFAULTS.timezone,
    })
  }
}

/** Writes a number in the user's locale, such as "12,500.00". */
export const formatDecimals = (value: number, digits = 2) =>
  value.toLocaleString(works(settings.locale) ? settings.locale : DEFAULTS.locale, {
    minimumFractionDigits: digits,
    maximumFractionDigits: digits,
  })

const CALENDAR_DAY = /^\d{4}-\d\d-\d\d$/

/** Writes a date in the user's locale and time zone. Returns "--" if the date can't be read. */
export function formatDate(date: DateInput, options: Intl.DateTimeFormatOptions = {}, locale = '') {
  // A day without a time is the same day in every zone.
  const isCalendarDay = typeof date === 'string' && CALENDAR_DAY.test(date)
  const instant = toDate(isCalendarDay ? `${date}T00:00Z` : date)
  if (!instant) return '--'
  const zoned = isCalendarDay ? {...options, timeZone: 'UTC'} : {timeZone: settings.timezone, ...options}
  return formatterFor(locale || settings.locale, zoned).format(instant)
}
