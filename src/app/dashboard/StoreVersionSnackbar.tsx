import {useEffect, useState} from 'react'
import {Snackbar} from 'react-native-paper'

import {BuildConfig} from '@/config/BuildConfig'
import {useLaunchDarklyContext} from '@/flags/LaunchDarklyProvider'
import {links} from '@/platform/links'
import {logError} from '@/platform/logError'
import type {StoreVersion} from '@/platform/storeVersion.types'
import {lightTheme} from '@/ui-kit/theme/themes'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {StyledSnackbarText} from './Dashboard.styles'
import {checkVersion, getDefaultPackageName, getDefaultStoreUrl} from './versionCheck'

const SHOWN_FOR_MS = 30_000

/** Tells the user when the app store has a newer version. Only production builds check this. */
export function StoreVersionSnackbar() {
  const {flags} = useLaunchDarklyContext()
  const [version, setVersion] = useState<StoreVersion>()
  const [isDismissed, setIsDismissed] = useState(false)

  useEffect(() => {
    if (version || BuildConfig.level !== 'production' || !flags?.['ambrel-app-update-prompt']) return
    checkVersion(getDefaultPackageName()).then(setVersion, error => logError('checkVersion', {error}))
  }, [version, flags])

  const openStore = () => {
    const url = version?.storeUrl || getDefaultStoreUrl()
    links.openUrl(url).catch(error => logError('openStore', {error}))
  }
  return (
    <Snackbar
      theme={lightTheme} // The bar is dark in both themes.
      visible={version?.isNeeded === true && !isDismissed}
      elevation={5}
      duration={SHOWN_FOR_MS}
      icon="close"
      onDismiss={() => setIsDismissed(true)}
      onIconPress={() => setIsDismissed(true)}
      action={{label: 'Update', onPress: openStore, contentStyle: {minHeight: MIN_TOUCH_SIZE}}}
    >
      <StyledSnackbarText>
        A new version is available.{'\n'}Update your app to receive the latest features!
      </StyledSnackbarText>
    </Snackbar>
  )
}
