import {useState} from 'react'
import {FlatList, View} from 'react-native'
import {styled} from 'styled-components/native'

import {useDiagnosticCodes} from '@/api/queries/diagnosticCodes'
import type {AssetScreenProps} from '@/assets/details/routes'
import {Notice} from '@/components/Notice'
import {ScreenHeader} from '@/components/ScreenHeader'
import {TryAgain} from '@/components/TryAgain'
import {Button} from '@/ui-kit/Button'
import {COLUMN} from '@/ui-kit/column'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'

import {DiagnosticCodeCard} from './DiagnosticCodeCard'

const SEGMENTS = ['Active', 'Cleared']
const ACTIVE_CODES = 0
const CLEARED_CODES = 1

const StyledViewFooter = styled.View`
  padding: ${({theme}) => theme.spacing.md}px;
`

/** The screen with the machine's diagnostic codes: the active ones and the cleared ones. */
export function DiagnosticCodes({navigation, route}: AssetScreenProps<'DiagnosticCodes'>) {
  const [segment, setSegment] = useState(ACTIVE_CODES)
  const {codes, isFetching, isError, hasNextPage, fetchNextPage, refetch} = useDiagnosticCodes(
    route.params.assetId,
    segment === CLEARED_CODES,
  )

  const drawEmptyList = () => {
    if (isFetching) return <Notice text="Loading..." />
    if (isError) {
      return <TryAgain text="The diagnostic codes could not be loaded." onPress={() => void refetch()} />
    }
    return <Notice text="No Diagnostic Codes Found" />
  }
  const drawFooter = () => (
    <StyledViewFooter>
      {isError && <Notice text="The next codes could not be loaded." />}
      <Button
        title="Load More"
        pending={isFetching}
        disabled={isFetching}
        onPress={() => void fetchNextPage()}
      />
    </StyledViewFooter>
  )
  return (
    <>
      <ScreenHeader title="Diagnostic Codes" navigation={navigation} />
      <View style={COLUMN}>
        <SegmentedControl values={SEGMENTS} selectedIndex={segment} onTabPress={setSegment} />
      </View>
      <FlatList
        key={segment}
        data={codes}
        keyExtractor={code => String(code.tracking_diagnostic_codes_id)}
        renderItem={({item}) => <DiagnosticCodeCard code={item} />}
        ListEmptyComponent={drawEmptyList()}
        ListFooterComponent={hasNextPage ? drawFooter() : null}
        contentContainerStyle={{...COLUMN, paddingBottom: 100}} // so that the home button doesn't cover the last card
      />
    </>
  )
}
