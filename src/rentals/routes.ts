import type {NativeStackScreenProps} from '@react-navigation/native-stack'

export type RentalRoutes = {
  RentalList: undefined
  /** The id is text if a notification or a link opens the screen. */
  RentalDetails: {rentalId: number | string}
}

export type RentalScreenProps<Route extends keyof RentalRoutes> = NativeStackScreenProps<RentalRoutes, Route>
