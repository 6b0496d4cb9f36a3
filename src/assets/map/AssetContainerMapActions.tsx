import {Fragment} from 'react'
import {Divider, Surface} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {CameraType, MapType} from '@/assets/fleet/mapState'
import {useLocation} from '@/components/location/LocationContext'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {GlobalLineIcon, MapLineIcon, NavigationFillIcon, ShapeLineIcon} from '@/ui-kit/icons/iconKit'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable} from '@/ui-kit/Touchable'

type Place = ReturnType<typeof useLocation>['location']
type Props = {
  activeCameraType: CameraType
  mapType: MapType
  isShowingGeofences: boolean
  onChangeMapType: (mapType: MapType) => void
  onToggleGeofences: () => void
  onCenterUserLocation: (location: Place) => void
  onFollowAssetsCenter: () => void
}

const {touchMapTypeToggle, touchGeofencesToggle, touchFollowUserLocation, touchCenterMap} =
  AnalyticsEventCatalog.events.map

// A surface has no place in the order of views: Android draws it above everything, iPhones ignore its z-index. So a plain
// view contains it.
const StyledViewPlace = styled.View`
  position: absolute;
  top: ${({theme}) => theme.spacing.md}px;
  right: ${({theme}) => theme.spacing.md}px;
  z-index: 100;
`
const StyledSurfaceColumn = styled(Surface).attrs({elevation: 2})`
  border-radius: 5px;
  background-color: ${({theme}) => theme.colors.surface};
`
const StyledTouchable = styled(Touchable)`
  width: 44px;
  height: 44px;
  align-items: center;
  justify-content: center;
`

/** The buttons on the map: satellite view, geofences, the user's own location, and all assets. */
export function AssetContainerMapActions({
  activeCameraType,
  mapType,
  isShowingGeofences,
  onChangeMapType,
  onToggleGeofences,
  onCenterUserLocation,
  onFollowAssetsCenter,
}: Props) {
  const {colors} = useAppTheme()
  const dispatch = useAppDispatch()
  const {location, errorMessage} = useLocation()

  const actions = [
    {
      name: 'Satellite map',
      testID: 'map-type-button',
      Glyph: MapLineIcon,
      isOn: mapType === 'satellite',
      press() {
        const next = mapType === 'standard' ? 'satellite' : 'standard'
        onChangeMapType(next)
        touchMapTypeToggle({map_type: next})
      },
    },
    {
      name: 'Geofences',
      testID: 'geofences-toggle-button',
      Glyph: ShapeLineIcon,
      isOn: isShowingGeofences,
      press() {
        touchGeofencesToggle({geofences_enabled: !isShowingGeofences})
        onToggleGeofences()
      },
    },
    {
      name: 'My location',
      testID: 'center-user-location-button',
      Glyph: NavigationFillIcon,
      press() {
        touchFollowUserLocation({permissions_granted: !errorMessage})
        if (!location) dispatch(displayToast(errorMessage ?? 'Location Unknown.', 'warning'))
        onCenterUserLocation(location)
      },
    },
    {
      name: 'All assets',
      testID: 'follow-assets-center-button',
      Glyph: GlobalLineIcon,
      isOn: activeCameraType === 'ASSET_CENTER',
      press() {
        touchCenterMap()
        onFollowAssetsCenter()
      },
    },
  ]
  return (
    <StyledViewPlace>
      <StyledSurfaceColumn>
        {actions.map(({name, testID, Glyph, isOn, press}, index) => (
          <Fragment key={testID}>
            {index > 0 && <Divider />}
            <StyledTouchable
              onPress={press}
              accessibilityLabel={name}
              accessibilityState={{selected: isOn}}
              testID={testID}
            >
              <Glyph fill={isOn ? colors.primary : colors.onSurface} />
            </StyledTouchable>
          </Fragment>
        ))}
      </StyledSurfaceColumn>
    </StyledViewPlace>
  )
}
