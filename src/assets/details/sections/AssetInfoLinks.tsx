import {StyleSheet, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {AssetRecord} from '@/api-types/assets'
import {isHired} from '@/assets/details/isHired'
import {canOpen, type Navigation} from '@/components/canOpen'
import {DetailLineItem} from '@/components/DetailLineItem'
import type {IconName} from '@/ui-kit/Icon'
import {useSurface} from '@/ui-kit/surface'

type Props = {asset: AssetRecord; navigation: Navigation; distanceFromAssetInMiles?: number}

type Link = {
  label: string
  icon: IconName
  sendTouch: typeof touchTrips
  route: string
  params?: object
  isShown?: boolean
}

const {touchTrips, touchKeypadAccess, touchInspections, touchWorkOrders, touchRentalDetails} =
  AnalyticsEventCatalog.events.assetDetails

/** Links from a machine to its trips, keycodes, inspections, work orders and rental. */
export function AssetInfoLinks({asset, navigation, distanceFromAssetInMiles}: Props) {
  const {border, primaryBackground, subtitle} = useSurface()
  const {asset_id: assetId, keypad, rental_id, isTypeRental, _isTSPOwned} = asset
  // A company that only services the machine can't see its rental.
  const isOurRental = rental_id && (isTypeRental || isHired(asset) || _isTSPOwned === false)

  const links: Link[] = [
    {label: 'Trips', icon: 'route', sendTouch: touchTrips, route: 'Trips'},
    {
      label: 'Keycodes',
      icon: 'grip-vertical',
      sendTouch: touchKeypadAccess,
      route: 'KeypadAccess',
      isShown: Boolean(keypad),
    },
    {label: 'Inspections', icon: 'clipboard-list', sendTouch: touchInspections, route: 'AssetInspections'},
    {label: 'Work Orders', icon: 'exclamation-square', sendTouch: touchWorkOrders, route: 'AssetWorkOrders'},
    {
      label: 'Rental Details',
      icon: 'truck',
      sendTouch: touchRentalDetails,
      route: 'RentalsStack',
      params: {screen: 'RentalDetails', params: {rentalId: rental_id}},
      isShown: Boolean(isOurRental),
    },
  ]
  return (
    <View style={[styles.list, {borderColor: border, backgroundColor: primaryBackground}]}>
      {links
        .filter(({route, isShown = true}) => isShown && canOpen(navigation, route))
        .map(({label, icon, sendTouch, route, params = {assetId}}) => (
          <DetailLineItem
            key={label}
            label={label}
            forceShow
            leftIcon={{name: icon, type: 'light', size: 20, color: subtitle, containerStyle: styles.icon}}
            onPress={() => {
              sendTouch({asset_id: String(assetId), distance_in_miles: distanceFromAssetInMiles})
              navigation.navigate(route, params)
            }}
          />
        ))}
    </View>
  )
}

const styles = StyleSheet.create({
  list: {borderTopWidth: StyleSheet.hairlineWidth},
  icon: {marginRight: 10},
})
