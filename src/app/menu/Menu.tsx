import {useNavigation} from '@react-navigation/native'
import {Fragment} from 'react'
import {Button, List} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {CustomerSupport} from '@/app/account/CustomerSupport'
import {useLogout} from '@/app/auth/useLogout'
import {type Feature, featuresIn} from '@/app/navigation/features'
import {Icon} from '@/components/Icon'
import {COLUMN} from '@/ui-kit/column'

const StyledScrollView = styled.ScrollView.attrs(({theme}) => ({
  contentContainerStyle: {...COLUMN, paddingBottom: theme.spacing.lg},
}))`
  flex: 1;
`
const StyledListItem = styled(List.Item).attrs({accessibilityRole: 'button'})``

const StyledCustomerSupport = styled(CustomerSupport)`
  margin: ${({theme}) => theme.spacing.md}px;
`
const StyledButtonLogout = styled(Button).attrs({contentStyle: {minHeight: 48}})`
  margin: 0px ${({theme}) => theme.spacing.md}px;
`

/** "Work Orders" → "Work orders" */
const sentenceCase = (title = '') => title.charAt(0) + title.slice(1).toLowerCase()

const isOfRoot = (name: string) => featuresIn('root').some(({route}) => route === name)

const inMenu = ({menuPlace}: Feature) => menuPlace !== undefined
const byPlace = (a: Feature, b: Feature) => a.menuPlace! - b.menuPlace!

/** Lists the areas of the app. Each row navigates by the full path from the root, so that it works from anywhere. */
export function Menu() {
  const navigation = useNavigation()
  const logout = useLogout()

  const open = (route: string, screen?: string) =>
    navigation.navigate('AppTabs', {
      screen: 'MenuStack',
      params: {screen: route, params: screen ? {screen, pop: true} : undefined},
    })
  const drawFeature = ({route, title, screen, menuRows}: Feature) => {
    if (!menuRows) return <StyledListItem title={sentenceCase(title)} onPress={() => open(route, screen)} />
    const rows = Object.entries(menuRows).map(([rowTitle, rowScreen]) => (
      <StyledListItem
        key={rowScreen}
        title={rowTitle}
        onPress={() => (isOfRoot(rowScreen) ? navigation.navigate(rowScreen) : open(route, rowScreen))}
      />
    ))
    return (
      <List.Accordion
        title={sentenceCase(title)}
        right={({isExpanded}) => (
          <Icon name={isExpanded ? 'ri-arrow-up-s-line' : 'ri-arrow-down-s-line'} size={24} />
        )}
      >
        {rows}
      </List.Accordion>
    )
  }

  return (
    <StyledScrollView>
      {featuresIn('drawer')
        .filter(inMenu)
        .sort(byPlace)
        .map(feature => (
          <Fragment key={feature.route}>{drawFeature(feature)}</Fragment>
        ))}
      <StyledListItem
        title="Return to old router"
        onPress={() => navigation.navigate('DrawerStack', {screen: 'Dashboard', pop: true}, {pop: true})}
      />
      <StyledCustomerSupport />
      <StyledButtonLogout mode="contained" onPress={() => void logout()}>
        Logout
      </StyledButtonLogout>
    </StyledScrollView>
  )
}

export default Menu
