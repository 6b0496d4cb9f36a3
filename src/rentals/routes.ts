import type {NativeStackScreenProps} from '@react-navigation/native-stack'

export type RentalRoutes = {
  RentalList: undefined
  /** Notifications and links name it as text. */
  RentalDetails: {rentalId: number | string}
}

export type RentalScreenProps<Route extends keyof RentalRoutes> = NativeStackScreenProps<RentalRoutes, Route>
