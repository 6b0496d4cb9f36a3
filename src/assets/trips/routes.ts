import type {NativeStackScreenProps} from '@react-navigation/native-stack'

export type TripRoutes = {
  Trips: {assetId: number}
  /** `timecardDate` is the day as its timecard names it. */
  TripsByDay: {assetId: number; timecardDate: string}
  TripDetails: {assetId: number; tripId: number}
}

export type TripScreenProps<Route extends keyof TripRoutes> = NativeStackScreenProps<TripRoutes, Route>
