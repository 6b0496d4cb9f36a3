import {links} from '@/platform/links'
import {logError} from '@/platform/logError'

import {checkCurrencyCode, getCurrencyCode, getCurrencyName} from './currencies'
import {
  adjustDateBy,
  dateRangesOverlap,
  formatDateTime,
  formatDayMonthYear,
  formatTime,
  getDuration,
  isDuration,
  setTimeOnDateObject,
  sortByDateAsc,
  sortByDateDesc,
  time,
} from './dates'
import {getFullName} from './getFullName'
import {formatDate, LocaleSettings} from './LocaleSettings'
import {filterLocationsByName, getLocationString} from './locations'
import {formatCurrency, formatCurrencyPlatformAgnostic, formatNumber} from './money'
import {openUrl} from './openUrl'
import {capitalizeFirstLetter, getErrorText} from './texts'
import {Timezones} from './timezones'
import {convertFromImperialToMetric, convertFromMetricToImperial, localizeUnit, Units} from './units'

jest.mock('@/platform/logError', () => ({logError: jest.fn()}))

afterEach(LocaleSettings.reset)

// Some platforms write a narrow no-break space before "AM" and "PM".
const plain = (text: unknown) => (typeof text === 'string' ? text.replace(/\s/g, ' ') : text)

describe('locale settings', () => {
  it('keep their values if a change is empty, and can be reset for the next user', () => {
    const defaults = {locale: 'en-US', unit: 'imperial', temperature: 'F', timezone: 'America/Chicago'}
    LocaleSettings.set({timezone: 'Pacific/Auckland', locale: '', unit: null})
    expect(LocaleSettings.get()).toEqual({...defaults, timezone: 'Pacific/Auckland'})
    LocaleSettings.reset()
    expect(LocaleSettings.get()).toEqual(defaults)
  })
})

describe('dates in the user’s time zone', () => {
  it.each([
    ['America/Chicago', '2026-12-17T05:59:00Z', 'Wednesday, Dec 16, 2026', '11:59 PM'],
    ['America/Chicago', '2026-12-17T06:00:00Z', 'Thursday, Dec 17, 2026', '12:00 AM'],
    ['Europe/Berlin', '2026-12-16T22:59:00Z', 'Wednesday, Dec 16, 2026', '11:59 PM'],
    ['Europe/Berlin', '2026-12-16T23:00:00Z', 'Thursday, Dec 17, 2026', '12:00 AM'],
    ['Pacific/Auckland', '2026-12-16T10:59:00Z', 'Wednesday, Dec 16, 2026', '11:59 PM'],
    ['Pacific/Auckland', '2026-12-16T11:00:00Z', 'Thursday, Dec 17, 2026', '12:00 AM'],
  ])('shows the right day and time in %s for %s', (timezone, date, day, clock) => {
    LocaleSettings.set({timezone})
    expect(plain(formatDayMonthYear(date))).toBe(day)
    expect(plain(formatTime(new Date(date)))).toBe(clock)
    expect(plain(formatDayMonthYear('2026-12-17'))).toBe('Thursday, Dec 17, 2026')
  })

  it.each([
    [{}, {}, '', '12/17/2026'],
    [{locale: 'de-DE'}, {}, '', '17.12.2026'],
    [{}, {}, 'de-DE', '17.12.2026'],
    [{}, {timeZone: 'Asia/Tokyo', hour: 'numeric'}, '', '12 AM'],
    [{locale: 'no such locale'}, {}, '', '12/17/2026'],
    [{timezone: 'Mars/Olympus_Mons'}, {hour: 'numeric'}, '', '9 AM'],
  ] as const)('formats dates for settings %j, options %j, locale "%s"', (settings, options, locale, text) => {
    LocaleSettings.set(settings)
    expect(plain(formatDate(Date.UTC(2026, 11, 17, 15), options, locale))).toBe(text)
  })

  it.each([undefined, null, '', 0, 'soon'])('shows the fallback for the missing or invalid date %j', date => {
    expect(formatDateTime(date)).toBe('--')
    expect(formatDateTime(date, null)).toBeNull()
    expect(formatDayMonthYear(date, '')).toBe('')
    expect(formatTime(date)).toBeUndefined()
    expect(time(date)).toBeNull()
  })
})

describe('date arithmetic', () => {
  const at = (clock: string) => `2026-12-17T${clock}`

  it('drops the seconds when it moves a date, but keeps them when it sets a time', () => {
    const later = adjustDateBy(at('10:07:42.500'), 'minutes', 5, 'add')
    expect(later.format('HH:mm:ss.SSS')).toBe('10:12:00.000')
    expect(setTimeOnDateObject('2026-01-02T03:04:05', at('10:07:42'))).toEqual(
      new Date('2026-01-02T10:07:42'),
    )
  })

  it.each([
    ['10:00', false],
    ['10:01', true],
  ])('09:00 to %s and 10:00 to 11:00 overlap: %s', (end, isOverlap) =>
    expect(dateRangesOverlap(at('09:00'), at(end), at('10:00'), at('11:00'))).toBe(isOverlap),
  )

  it.each([
    [at('10:00'), at('10:59'), undefined, false],
    [at('10:00'), at('11:00'), undefined, true],
    [at('10:00'), at('10:05'), {amount: 5, unit: 'minutes'} as const, true],
    [undefined, at('11:00'), undefined, false],
    ['soon', at('11:00'), undefined, false],
  ])('%s to %s is long enough (minimum: %j, default: 1 hour): %s', (start, end, span, isLongEnough) =>
    expect(isDuration(start, end, span)).toBe(isLongEnough),
  )

  it('writes the time from now in words', () => {
    const hoursAway = (hours: number) => new Date(Date.now() + hours * 3_600_000 + 1000)
    expect(time(hoursAway(-2))).toBe('2 hours ago')
    expect(time(hoursAway(-2), true)).toBe('2 hours')
    expect(getDuration(hoursAway(3.5 * 24))).toBe('in 3 days')
    expect(getDuration(hoursAway(-3.5 * 24))).toBe('3 days ago')
  })

  it('sorts the given list by date, with invalid dates as the oldest', () => {
    const [old, recent, odd] = [{on: at('09:00')}, {on: new Date(at('10:00'))}, {on: 'soon'}]
    const list = [old, odd, recent]
    expect(sortByDateDesc(list, 'on')).toBe(list)
    expect(list).toEqual([recent, old, odd])
    expect(sortByDateAsc(list, 'on')).toEqual([odd, old, recent])
  })
})

it.each([
  [formatCurrency(1234.5), '$1,234.50'],
  [formatCurrency(120, 0), '$120'],
  [formatCurrencyPlatformAgnostic('12.5'), '$13'],
  [formatCurrencyPlatformAgnostic(7.5, false), '$7.50'],
  [formatCurrencyPlatformAgnostic(-7.2), '$-7'],
  [formatCurrencyPlatformAgnostic(0), '--'],
  [formatCurrencyPlatformAgnostic(), '--'],
  [formatCurrencyPlatformAgnostic('free'), '--'],
  [formatNumber(0), '--'],
  [formatNumber(null, null), null],
  [formatNumber(1200), (1200).toLocaleString()],
])('formats money and numbers: %s', (actual, expected) => expect(actual).toBe(expected))

it('looks up currencies and time zones', () => {
  expect([checkCurrencyCode('usd'), checkCurrencyCode('ABC')]).toEqual([true, false])
  expect(['EUR', 'usd'].map(getCurrencyName)).toEqual(['Euro Member Countries', 'United States Dollar'])
  expect(['Euro Member Countries', 'euro member countries'].map(getCurrencyCode)).toEqual(['EUR', undefined])
  expect(Timezones.AMERICA.ARGENTINA_BUENOS_AIRES).toBe('America/Argentina/Buenos_Aires')
})

describe('units', () => {
  it.each([
    ['imperial', Units.MILE, 10, 'mi', 'mile', 10],
    ['imperial', Units.KILOMETER, 10, 'km', 'kilometer', 10],
    ['metric', Units.MILE, '12.5', 'km', 'kilometer', 20.1168],
    ['metric', Units.KILOMETER, 1.609344, 'mi', 'mile', 1],
    ['metric', Units.MILE, null, 'km', 'kilometer', 0],
    ['metric', Units.GALLON, 1, 'l', 'litre', 3.785411784],
    ['metric', Units.POUND, 100, 'kg', 'kilogram', 45.359237],
    ['metric', Units.PSI, 100, 'bar', 'bar', 6.894757],
    ['metric', Units.FAHRENHEIT, 212, 'C', 'celsius', 100],
    ['metric', Units.TONNE, 3, 'T', 'tonne', 3],
  ])('converts for %s settings: %s %s', (system, unit, value, expectedUnit, longUnit, expectedValue) => {
    LocaleSettings.set({unit: system})
    const localized = localizeUnit(unit, value)
    expect(localized).toEqual({unit: expectedUnit, longUnit, value: expect.closeTo(expectedValue, 5)})
  })

  it('converts fuel economy in both directions, and keeps 0 as 0', () => {
    const litres = convertFromImperialToMetric(Units.MPG, 25)
    expect(litres).toBeCloseTo(9.40858, 4)
    expect(convertFromMetricToImperial(Units.L100, litres)).toBeCloseTo(25)
    expect(convertFromMetricToImperial(Units.L100, 0)).toBe(0)
    expect(convertFromMetricToImperial(Units.CELSIUS, -40)).toBe(-40)
    expect(convertFromImperialToMetric(Units.KILOMETER, 5)).toBe(5)
  })

  it('throws an error if the value is not a number', () =>
    expect(() => localizeUnit(Units.MILE, '12 km')).toThrow(
      'The value used for conversion is not a number. (value: 12 km)',
    ))
})

it.each([
  ['', 'An unknown error occurred'],
  [undefined, 'An unknown error occurred'],
  [42, 'An unknown error occurred'],
  ['Flat battery', 'Flat battery'],
  [new Error('Timeout'), 'Timeout'],
  [{error: 'Bad', message: 'Timeout'}, 'Bad'],
  [{error: {code: 7}}, 'An unknown error occurred'],
])('shows the right error text for %j', (failure, text) => expect(getErrorText(failure)).toBe(text))

it('formats field names and addresses, and finds locations by name', () => {
  expect(['workOrderType', 'assetID', undefined].map(capitalizeFirstLetter)).toEqual([
    'Work Order Type',
    'Asset ID',
    '',
  ])
  const yard = {
    street_1: 'A, B',
    city: 'C',
    state: {abbreviation: 'S'},
    zip_code: 'Z',
    nickname: 'North Yard',
  }
  expect(getLocationString(yard)).toBe('A, C, S Z')
  expect(getLocationString({...yard, street_1: null})).toBe(' C, S Z')
  expect(getLocationString()).toBe('   ')
  expect(filterLocationsByName('north', [{city: 'Northport'}, yard, {}])).toEqual([{city: 'Northport'}, yard])
})

it.each([
  ['opens an address', async () => true, 1, 0],
  ['logs an address that the device cannot open', async () => false, 0, 1],
  ['logs an address if the check on the device fails', () => Promise.reject(new Error()), 0, 1],
])('%s', async (_, canOpenUrl, opened, reported) => {
  jest.mocked(logError).mockClear()
  jest.spyOn(links, 'canOpenUrl').mockImplementation(canOpenUrl)
  const open = jest.spyOn(links, 'openUrl').mockReset().mockResolvedValue()
  openUrl('tel:5550100')
  await new Promise(process.nextTick)
  expect(open).toHaveBeenCalledTimes(opened)
  expect(jest.mocked(logError).mock.calls).toEqual(Array(reported).fill(['Unable to open URL: tel:5550100']))
})

it.each([
  [null, ''],
  [{first_name: 'Marcus', last_name: 'Oyelaran'}, 'Marcus Oyelaran'],
  [{first_name: 'Marcus', last_name: null as never}, 'Marcus'],
  [{first_name: '', last_name: ''}, ''],
])('shows the name of %j as "%s"', (user, name) => {
  expect(getFullName(user)).toBe(name)
})
