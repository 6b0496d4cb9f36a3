import {FlatList, StyleSheet, Text, View} from 'react-native'

import type {KeypadCodeAssignment} from '@/api-types/assets'
import {Notice} from '@/components/Notice'
import {TryAgain} from '@/components/TryAgain'
import {useOneAtATime} from '@/components/useOneAtATime'
import {RefreshControl} from '@/platform/RefreshControl'
import {KEYPAD_CODE_STATUS_IDS} from '@/store/keypadCodes'
import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {Icon} from '@/ui-kit/Icon'
import {Modal} from '@/ui-kit/Modal'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {useKeypadCodes} from './useKeypadCodes'

type Props = {rentalId: number; isVisible: boolean; closeModal: () => void}

const isInstalled = ({keypad_code_assignment_status_id}: KeypadCodeAssignment) =>
  KEYPAD_CODE_STATUS_IDS.installed.includes(keypad_code_assignment_status_id)

/** Sorts the codes. Installed ones come first, because they open the machine. */
const inOrder = (codes: KeypadCodeAssignment[]) =>
  [...codes].sort(
    (a, b) =>
      Number(isInstalled(b)) - Number(isInstalled(a)) ||
      a.keypad_code_assignment_status_id - b.keypad_code_assignment_status_id,
  )

/** The door codes of a rental. Mount it early: it loads them at once, because there may be no signal at the machine. */
export function RentalKeypadCodes({rentalId, isVisible, closeModal}: Props) {
  const styles = useStyles()
  const {primary} = useSurface()
  const {codes, isLoading, hasFailed, isOutdated, reload} = useKeypadCodes({kind: 'rental', id: rentalId})
  const {isRunning: isRefreshing, run} = useOneAtATime({savesNothing: true})
  return (
    <Modal title="Keypad Codes" isVisible={isVisible} close={closeModal} roundedEdges={false}>
      {hasFailed ? (
        <TryAgain text="The keypad codes could not be loaded." onPress={() => void reload()} />
      ) : (
        <>
          <View style={styles.row}>
            <Text style={[styles.name, typography.bold]}>Name</Text>
            <Text style={[styles.code, typography.bold]}>Code</Text>
            <Text style={[styles.status, typography.bold]}>Status</Text>
          </View>
          <FlatList
            data={inOrder(codes)}
            keyExtractor={({keypad_code_assignment_id}) => String(keypad_code_assignment_id)}
            renderItem={({item}) => <KeypadCode assignment={item} />}
            refreshControl={
              <RefreshControl refreshing={isRefreshing} onRefresh={() => void run(reload)} color={primary} />
            }
            ListHeaderComponent={
              isOutdated ? <Notice text="The keypad codes could not be refreshed." /> : null
            }
            ListEmptyComponent={isLoading ? null : <Notice text="None found" />}
          />
          {isLoading && <CentredSpinner size="large" accessibilityLabel="Loading" />}
        </>
      )}
    </Modal>
  )
}

function KeypadCode({assignment}: {assignment: KeypadCodeAssignment}) {
  const styles = useStyles()
  const {positive} = useSurface()
  const {name, is_local_code, keypad_code, keypad_code_assignment_status: status} = assignment
  return (
    <View style={styles.row}>
      <Text style={styles.name}>{name || (is_local_code ? 'Local Code' : '')}</Text>
      <Text style={styles.code}>{keypad_code.code}</Text>
      <View style={styles.outcome}>
        {isInstalled(assignment) && <Icon name="check" type="light" size={20} color={positive} />}
        <Text style={styles.statusText}>{status?.name}</Text>
      </View>
    </View>
  )
}

const useStyles = surfaceStyles(colors => {
  const text = {...typography.textS, color: colors.text}
  return {
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      minHeight: 48,
      paddingHorizontal: 16,
      paddingVertical: 4,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: colors.border,
    },
    statusText: {...text, flexShrink: 1, textAlign: 'right'},
    name: {...text, flex: 2},
    code: {...text, flex: 1, textAlign: 'center'},
    status: {...text, flex: 2, textAlign: 'right'},
    outcome: {flex: 2, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 4},
  }
})
