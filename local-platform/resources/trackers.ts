import {found, type Routes} from '../routes'

export const trackerRoutes: Routes = {
  // A tag doesn't know its position. So it gets the position of the phone that has received its signal.
  'POST /trackers/:serial/ble-advertisements': ({platform, data, params, body}) => {
    const tag = data.bluetoothTags.find(({tracker}) => tracker?.device_serial === params.serial)
    const {asset} = found(tag?.tracker, 'Tracker')
    const {latitude, longitude, is_low_battery} = body
    if (asset)
      platform.report(asset.asset_id, {location: {latitude, longitude}, ble_low_battery: is_low_battery})
    return {}
  },
}
