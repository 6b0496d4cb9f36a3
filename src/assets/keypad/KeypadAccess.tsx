import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {SectionList, StyleSheet, Text, View} from 'react-native'

import {fetchCompanyKeypadCodes} from '@/api/thunks/keypads'
import {LineTryAgain} from '@/components/LineTryAgain'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {ScreenHeader} from '@/components/ScreenHeader'
import {TextRow} from '@/components/TextRow'
import {TryAgain} from '@/components/TryAgain'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {COLUMN} from '@/ui-kit/column'
import {ROWS_NEARBY} from '@/ui-kit/rowsNearby'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {AvailableKeypadCode, GoneKeypadCode, InstalledKeypadCode, PendingKeypadCode} from './KeypadCodeRow'
import {
  getKeypadOwner,
  type NamedCode,
  sortKeypadCodes,
  splitKeypadCodes,
  withCompanyCode,
} from './keypadRules'
import type {KeypadScreenProps} from './routes'
import {useKeypadCodes} from './useKeypadCodes'

const ROWS = {pending: PendingKeypadCode, installed: InstalledKeypadCode, available: AvailableKeypadCode}
const STATES = ['pending', 'installed', 'available'] as const

/** The screen with the codes for a machine's keypad: pending, installed and available ones. */
export function KeypadAccess({navigation, route}: KeypadScreenProps<'KeypadAccess'>) {
  const {assetId} = route.params
  const dispatch = useAppDispatch()
  const asset = useAppSelector(({assets}) => assets.assets[assetId])
  const rentals = useAppSelector(state => state.rentals.rentals)
  const companyCodes = useAppSelector(state => state.companyKeypadCodes.byKeypadCodeId)

  const owner = getKeypadOwner(assetId, asset, rentals)
  const {codes, isLoading, hasFailed, isOutdated, reload} = useKeypadCodes(owner)
  const company = useQuery({
    queryKey: ['company-keypad-codes'],
    queryFn: () => dispatch(fetchCompanyKeypadCodes()),
    retry: false, // the screen says that it failed, and the user may try again
  })

  // After the first change, all codes keep their places until the next visit, so that no press hits the wrong code.
  const [codesBefore, setCodesBefore] = useState<typeof codes>()
  const change = async (wanted: AppThunk<Promise<void>>) => {
    setCodesBefore(before => before ?? codes)
    await dispatch(wanted).finally(reload)
  }
  const groups = splitKeypadCodes(codes, companyCodes)
  const places = splitKeypadCodes(codesBefore ?? codes, companyCodes)
  // The available codes are known only after the codes in use have loaded.
  const available = isLoading ? [] : places.available
  const sections = STATES.map(name => ({
    name,
    data: sortKeypadCodes<NamedCode>(
      name === 'available' ? available : places[name].map(code => withCompanyCode(code, companyCodes)),
    ),
  }))

  const drawEmpty = (name: keyof typeof ROWS) => {
    if (isLoading || (name === 'available' && company.isLoading)) return <Loading />
    if (name === 'available' && company.isError)
      return (
        <LineTryAgain
          text="Your company's codes could not be loaded."
          onPress={() => void company.refetch()}
        />
      )
    // Changed codes keep their places, so they aren't listed here yet.
    const isElsewhere = groups[name].length > 0
    return (
      <Empty text={isElsewhere ? `The ${name} codes are still in their old places` : `No codes ${name}`} />
    )
  }
  return (
    <>
      <ScreenHeader title="Keycode Access" navigation={navigation} />
      {hasFailed ? (
        <TryAgain text="The keypad codes could not be loaded." onPress={() => void reload()} />
      ) : (
        <SectionList
          sections={sections}
          keyExtractor={({keypad_code}) => String(keypad_code.keypad_code_id)}
          ListHeaderComponent={
            isOutdated ? (
              <LineTryAgain text="The keypad codes could not be refreshed." onPress={() => void reload()} />
            ) : null
          }
          renderSectionHeader={({section}) => <SectionHeader title={section.name.toUpperCase()} />}
          renderItem={({item}) => {
            const {keypad_code_id: keypadCodeId} = item.keypad_code
            const isThis = ({keypad_code}: NamedCode) => keypad_code.keypad_code_id === keypadCodeId
            const state = STATES.find(name => groups[name].some(isThis))
            const current = state && groups[state].find(isThis)
            const code = withCompanyCode<NamedCode>(current ?? item, companyCodes)
            const Row = state ? ROWS[state] : GoneKeypadCode
            return (
              <Row
                code={code}
                owner={owner}
                change={change}
                onOpen={() => navigation.navigate('KeypadCodeDetails', {keypadCodeId, keypadCode: code})}
              />
            )
          }}
          renderSectionFooter={({section}) => (section.data.length === 0 ? drawEmpty(section.name) : null)}
          {...ROWS_NEARBY}
          contentContainerStyle={{...COLUMN, paddingBottom: 100}} // so that the home button doesn't cover the last row
        />
      )}
    </>
  )
}

const Loading = () => (
  <View style={styles.loading} accessible role="status" accessibilityLabel="Loading" aria-busy>
    <TextRow size="small" />
    <TextRow />
    <TextRow size="small" />
  </View>
)

const Empty = ({text}: {text: string}) => <Text style={useStyles().empty}>{text}</Text>

const styles = StyleSheet.create({loading: {padding: 16}})

const useStyles = surfaceStyles(colors => ({
  empty: {...typography.textS, padding: 16, color: colors.subtitle},
}))
