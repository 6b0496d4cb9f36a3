import {table} from '../seed/table'

/** Towns, main roads and the Great Lakes. The atlas packages don't contain them. */

export type Position = [longitude: number, latitude: number]

export const TOWNS = table<'name' | 'longitude' | 'latitude'>(`
  name          | longitude | latitude
  Oklahoma City | -97.52    | 35.47
  Tulsa         | -95.99    | 36.15
  Wichita       | -97.34    | 37.69
  Kansas City   | -94.58    | 39.10
  Omaha         | -95.94    | 41.26
  Des Moines    | -93.62    | 41.59
  Joplin        | -94.51    | 37.08
  Springfield   | -93.29    | 37.21
  St. Louis     | -90.20    | 38.63
  Little Rock   | -92.29    | 34.75
  Fort Smith    | -94.40    | 35.39
  Memphis       | -90.05    | 35.15
  Dallas        | -96.80    | 32.78
  Lincoln       | -96.68    | 40.81
  Chicago       | -87.63    | 41.88
  Denver        | -104.99   | 39.74
  New York      | -74.00    | 40.71
  Yonkers       | -73.90    | 40.93
  Poughkeepsie  | -73.92    | 41.70
  Albany        | -73.76    | 42.65
  Salina        | -97.61    | 38.84
  Davenport     | -90.58    | 41.52
  Amarillo      | -101.83   | 35.22
  Indianapolis  | -86.16    | 39.77
  Cleveland     | -81.69    | 41.50
  Buffalo       | -78.88    | 42.89
`)

/** Each road connects these towns, in this order. */
export const ROADS = [
  'Dallas, Oklahoma City, Wichita, Salina, Lincoln, Omaha',
  'Amarillo, Oklahoma City, Tulsa, Joplin, Springfield, St. Louis, Chicago',
  'Oklahoma City, Fort Smith, Little Rock, Memphis, St. Louis',
  'Wichita, Kansas City, Des Moines, Davenport, Chicago',
  'Denver, Salina, Kansas City, St. Louis, Indianapolis, Cleveland, Buffalo, Albany',
  'Joplin, Kansas City, Omaha, Des Moines',
  'New York, Yonkers, Poughkeepsie, Albany',
  'Denver, Lincoln',
  'Dallas, Little Rock',
]

const shore = (text: string) =>
  text.split(', ').map((pair): Position => pair.split(' ').map(Number) as Position)

export const LAKES = [
  '-92.2 46.7, -90.5 47.6, -89.3 48.2, -88.3 48.7, -86.5 48.75, -85.9 48, -84.9 47.9, -84.6 46.9, -84.7 46.3, -87 46.3, -90 46.4',
  '-84.6 46, -83.2 46.2, -81.5 46.05, -80.3 45.5, -79.8 44.8, -80.1 44.5, -81.2 45.1, -81.6 44.3, -81.75 43.4, -82.4 43, -83.9 43.5, -85 45.7',
  '-83.2 42.1, -82.5 41.95, -81.9 42.2, -81 42.65, -80.1 42.6, -79.1 42.85, -78.8 42.8, -80 42, -82 41.3, -83.6 41.6',
  '-79.8 43.3, -79.4 43.65, -78.5 43.9, -77.4 43.95, -76.4 44.15, -76.1 43.6, -77.5 43.2, -79.1 43.2',
  '-88 41.6, -88.2 43, -88.1 45, -86 46.1, -84.7 45.9, -85.5 44.5, -86.3 43.5, -86.3 42, -87 41.5',
].map(shore)
