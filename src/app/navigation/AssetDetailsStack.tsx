/* eslint-disable @typescript-eslint/no-require-imports -- each screen is loaded when its route is first opened */

import {AssetDetailsScreen} from '@/assets/details/AssetDetailsScreen'
import type {AssetDetailsRoutes} from '@/assets/details/routes'
import {createStack} from '@/components/createStack'

const Stack = createStack<AssetDetailsRoutes>()

/** Gives each asset a screen of its own: another asset opens above the current one, and Back returns there. */
const byAsset = ({params}: {params: {assetId: number}}) => String(params.assetId)

export function AssetDetailsStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen name="AssetDetails" component={AssetDetailsScreen} getId={byAsset} />
      <Stack.Screen
        name="AssetInspections"
        getComponent={() => require('@/work-orders/asset-inspections/AssetInspections').AssetInspections}
      />
      <Stack.Screen
        name="AssetWorkOrders"
        getComponent={() => require('@/work-orders/asset-work-orders/AssetWorkOrders').AssetWorkOrders}
      />
      <Stack.Screen name="Trips" getComponent={() => require('@/assets/trips/Trips').Trips} />
      <Stack.Screen name="TripsByDay" getComponent={() => require('@/assets/trips/TripsByDay').TripsByDay} />
      <Stack.Screen
        name="TripDetails"
        getComponent={() => require('@/assets/trips/TripDetails').TripDetails}
      />
      <Stack.Screen
        name="DiagnosticCodes"
        getComponent={() => require('@/assets/details/diagnostic-codes/DiagnosticCodes').DiagnosticCodes}
      />
      <Stack.Screen
        name="EditAdditionalDetails"
        getComponent={() => require('@/assets/edit/EditAdditionalDetails').EditAdditionalDetails}
      />
      <Stack.Screen
        name="EditPrimaryDetails"
        getComponent={() => require('@/assets/edit/EditPrimaryDetails').EditPrimaryDetails}
      />
      <Stack.Screen
        name="KeypadAccess"
        getComponent={() => require('@/assets/keypad/KeypadAccess').KeypadAccess}
      />
      <Stack.Screen
        name="KeypadCodeDetails"
        getComponent={() => require('@/assets/keypad/KeypadCodeDetails').KeypadCodeDetails}
      />
    </Stack.Navigator>
  )
}
