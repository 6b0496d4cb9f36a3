import type {NativeStackScreenProps} from '@react-navigation/native-stack'
import {useEffect, useState} from 'react'

import type {SearchVariables} from '@/assets/fleet/records'
import {AssetSearchProvider, readStoredFilters} from '@/assets/fleet/searchState'

import {AssetContainer} from './AssetContainer'
import type {AssetRoutes} from './routes'

/** The screen with the fleet. It opens with the filters of the user's last visit. */
export function ConnectedAssetContainer({navigation}: NativeStackScreenProps<AssetRoutes, 'Assets'>) {
  const [stored, setStored] = useState<SearchVariables>()
  useEffect(() => void readStoredFilters().then(setStored), [])
  return (
    stored && (
      <AssetSearchProvider initial={stored}>
        <AssetContainer navigation={navigation} />
      </AssetSearchProvider>
    )
  )
}
