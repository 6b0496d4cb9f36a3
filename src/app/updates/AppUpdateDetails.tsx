import {Button, Text} from 'react-native-paper'

import {useAfterChanges} from '@/app/useAfterChanges'
import {device} from '@/platform/device'
import {updates} from '@/platform/updates'
import {CvLogoGearColorIcon} from '@/ui-kit/icons/iconKit'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {AppUpdateAlert, PlaceHolderAppIcon, UpdateDetails} from './AppUpdateDetails.styles'
import {useCheckForAppUpdate} from './useCheckForAppUpdate'

/** Shows the update that waits for the next start, and a button that restarts the app. */
export function AppUpdateDetails() {
  const {fonts} = useAppTheme()
  const restart = useAfterChanges({name: 'Update', button: 'Update', run: updates.restartApp})
  const pending = useCheckForAppUpdate().data?.pending
  return (
    <AppUpdateAlert>
      <UpdateDetails>
        <PlaceHolderAppIcon>
          <CvLogoGearColorIcon width={32} height={32} />
        </PlaceHolderAppIcon>
        <Text>
          <Text variant="titleMedium">{device.appName}</Text>
          {'\n'}
          {pending?.appVersion} {pending?.label}
        </Text>
      </UpdateDetails>
      <Button
        mode="contained"
        labelStyle={fonts.bodyMedium}
        contentStyle={{minHeight: 48}}
        onPress={() => void restart()}
        testID="submitButton"
      >
        Update
      </Button>
    </AppUpdateAlert>
  )
}
