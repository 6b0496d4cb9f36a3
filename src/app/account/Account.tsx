import {useState} from 'react'
import {View} from 'react-native'
import {List, Switch, Text} from 'react-native-paper'

import {AppUpdateDetails} from '@/app/updates/AppUpdateDetails'
import {useCheckForAppUpdate} from '@/app/updates/useCheckForAppUpdate'
import {Concealable} from '@/components/Concealable'
import {useLaunchDarklyContext} from '@/flags/LaunchDarklyProvider'
import {useAuth} from '@/identity/useAuth'
import {device} from '@/platform/device'
import {RefreshControl} from '@/platform/RefreshControl'
import {useThemeManagerContext} from '@/ui-kit/theme/ThemeManager'
import {getFullName} from '@/utils/getFullName'

import {
  AppUpdateDetailsWrapper,
  CustomerSupportWrapper,
  StyledListItem,
  StyledScrollView,
} from './Account.styles'
import {CustomerSupport} from './CustomerSupport'

/** Shows the signed-in user, the app's version and its settings, and leads to customer support. */
export function Account() {
  const {user} = useAuth()
  const {flags} = useLaunchDarklyContext()
  const {theme, toggleTheme} = useThemeManagerContext()
  const {data: update, isFetching, refetch} = useCheckForAppUpdate()
  const current = update?.current
  // Users with the dark theme must be able to leave it, even if their flags no longer offer the switch.
  const [wasDark] = useState(theme.dark)

  return (
    <StyledScrollView
      refreshControl={
        <RefreshControl refreshing={isFetching} onRefresh={refetch} color={theme.colors.secondary} />
      }
    >
      <CustomerSupportWrapper>
        <Text variant="titleMedium">How can we help you?</Text>
        <CustomerSupport />
      </CustomerSupportWrapper>

      <List.Section>
        <List.Subheader>Account</List.Subheader>
        <StyledListItem title="Name" description={getFullName(user)} />
        <StyledListItem title="Email" description={user?.email_address} />
        <StyledListItem title="Company" description={user?.company?.name} />
      </List.Section>

      <List.Section>
        <List.Subheader>Version</List.Subheader>
        <StyledListItem title="App Version" description={device.appVersion} testID="appVersion" />
        <StyledListItem
          title="Bundle"
          description={current ? `${current.appVersion} ${current.label}` : '--'}
        />
        <StyledListItem
          title="Bundle status"
          description={update?.pending ? 'Update Available' : 'Latest Installed'}
          testID="bundleStatus"
        />
        {update?.pending && (
          <AppUpdateDetailsWrapper>
            <AppUpdateDetails />
          </AppUpdateDetailsWrapper>
        )}
      </List.Section>

      {(flags?.AmbrelEnableAccountSettings || wasDark) && (
        <List.Section>
          <List.Subheader>Settings</List.Subheader>
          <StyledListItem
            title="Dark Mode"
            onPress={toggleTheme}
            accessibilityRole="switch"
            aria-checked={theme.dark}
            testID="darkModeToggle"
            // The whole row works as the switch, because the switch alone is too small for a finger in a glove.
            right={() => (
              <View pointerEvents="none">
                <Concealable isConcealed>
                  <Switch value={theme.dark} />
                </Concealable>
              </View>
            )}
          />
        </List.Section>
      )}
    </StyledScrollView>
  )
}
