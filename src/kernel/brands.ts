import {BRAND_LOGOS} from './brandLogos'
import type {DomainType, HostSettings, HostTable} from './KernelSettings.types'

/** The domain of the white-label edition Gravenor. */
export const GRAVENOR = 'gravenor.example'
/** The domain of the white-label edition for New Zealand. */
export const NZ = 'quorbel-nz.example'

const getColorFromRGB = (red: number, green: number, blue: number, opacity: number) =>
  `rgba(${red}, ${green}, ${blue}, ${opacity})`

type BrandKey = keyof typeof BRAND_LOGOS
type Rgb = [red: number, green: number, blue: number]

const brand = (key: BrandKey, name: string, company: string, title: [string, string], rgb: Rgb) => ({
  name,
  company,
  colors: {primary: getColorFromRGB(...rgb, 1)},
  title,
  images: {
    logo: {
      svg: BRAND_LOGOS[key],
      src: `data:image/svg+xml;utf8,${BRAND_LOGOS[key]}`,
      safeSrc: `data:image/svg+xml;base64,${btoa(BRAND_LOGOS[key])}`,
    },
  },
})

export type BrandDefinition = ReturnType<typeof brand>
export type Brand = BrandDefinition & {classname: string}

// prettier-ignore
const BRANDS = new Map<string, BrandDefinition>([
  ['fallback', brand('fallback', 'Quorbel', 'Corvane', ['Quorbel', 'Your whole fleet in one place'], [246, 145, 30])],
  ['brantwell', brand('brantwell', 'Brantwell Telematics', 'Brantwell', ['Brantwell Telematics', 'Know your machines'], [0, 87, 155])],
  ['olvara', brand('olvara', 'OlvaraAMBREL', 'Olvara', ['Olvara Telematics', 'Every hour counts'], [0, 102, 204])],
  ['mardeck', brand('mardeck', 'Mardeck Telematics', 'Mardeck', ['Mardeck Telematics', 'Work that moves'], [0, 155, 52])],
  ['pennoway', brand('pennoway', 'Pennoway Telematics', 'Pennoway', ['Pennoway', 'Always on site'], [233, 29, 45])],
  ['dustrel', brand('dustrel', 'Dustrel Telematics', 'Dustrel', ['Dustrel', 'From yard to job'], [50, 69, 156])],
])

/** Returns the brand that the first part of a host names. If it names none, returns the brand Quorbel. */
export function get(host: string): Brand {
  const key = host.split('.')[0].replace(/staging-|-app|-portal/g, '')
  const definition = BRANDS.get(key)
  return definition
    ? {...definition, classname: `brand-${key}`}
    : {...BRANDS.get('fallback')!, classname: 'brand-corvane'}
}

export const hostIsWhiteLabelCustomer = (host: string) => host.includes(GRAVENOR) || host.includes(NZ)

export const hostIsWhiteLabelProvider = (host: string) =>
  host.includes('portal') && hostIsWhiteLabelCustomer(host)

export function getDomainType(host: string): DomainType {
  if (hostIsWhiteLabelProvider(host)) return 'oem-provider'
  return hostIsWhiteLabelCustomer(host) ? 'oem-customer' : 'track-customer'
}

/** Whether a host of a white-label edition belongs to a promotion level: 1 localhost, 2 staging, 4 production. */
export const isWhiteLabelHost = (host: string, level: number) => level === (host.includes('staging') ? 2 : 4)

/** Returns the settings for a host of a white-label edition, with web addresses on that host. Otherwise null. */
export function getWhiteLabelProperties(host: string, table: HostTable): HostSettings | null {
  if (!hostIsWhiteLabelCustomer(host)) return null
  const entry = table[host.includes(GRAVENOR) ? GRAVENOR : NZ]
  return {
    ...entry,
    properties: {
      ...entry.properties,
      quorbel: `https://${host}`,
      elogs: host.includes(NZ) ? '' : `https://${host}/e-logs`,
      login: `https://${host}/login`,
      timetracking: `https://${host}/time-tracking`,
    },
  }
}
