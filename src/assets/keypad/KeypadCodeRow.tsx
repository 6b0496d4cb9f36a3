import {type PropsWithChildren, type ReactNode, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {assignKeypadCode, type KeypadOwner, removeKeypadCode} from '@/api/thunks/keypads'
import type {KeypadCodeAssignment} from '@/api-types/assets'
import {askToConfirm} from '@/components/askToConfirm'
import {useOneAtATime} from '@/components/useOneAtATime'
import {PENDING_DELETION} from '@/store/keypadCodes'
import type {AppThunk} from '@/store/thunks'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {Icon} from '@/ui-kit/Icon'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {getKeypadCodeName, type NamedCode} from './keypadRules'

type Props = {
  code: NamedCode & Partial<KeypadCodeAssignment>
  owner: KeypadOwner
  /** Makes a change to the keypad, and loads its codes again. */
  change: (change: AppThunk<Promise<void>>) => Promise<void>
  /** Opens the screen that shows the code itself. */
  onOpen: () => void
}

const ICON_SIZE = 20

/** Sends a change of a keypad code. The row then stays disabled until the new list replaces it, or the change fails. */
function useKeypadChange(change: Props['change']) {
  const [isSent, setIsSent] = useState(false)
  const {run} = useOneAtATime()
  const send = (wanted: AppThunk<Promise<void>>) => {
    setIsSent(true)
    return change(wanted).catch(() => setIsSent(false)) // the thunk has told the user why
  }
  return {isSent, run, send}
}

export function AvailableKeypadCode({code, owner, change, onOpen}: Props) {
  const {isSent, run, send} = useKeypadChange(change)
  const {primaryBlue, cvGray600} = useSurface()
  const name = getKeypadCodeName(code)
  const assign = () => send(assignKeypadCode(owner, code.keypad_code.keypad_code_id, name))
  return (
    <KeypadCodeRow name={name} isBusy={isSent} onOpen={onOpen}>
      <Icon
        name="plus-circle"
        type="light"
        size={ICON_SIZE}
        color={isSent ? cvGray600 : primaryBlue}
        disabled={isSent}
        onPress={() => {
          guardLastPress() // on a quick line, the whole row soon opens the code
          void run(assign)
        }}
        accessibilityLabel={`Assign keypad code ${name}`}
      />
    </KeypadCodeRow>
  )
}

export function InstalledKeypadCode({code, owner, change, onOpen}: Props) {
  const {isSent, run, send} = useKeypadChange(change)
  const {positive, cvGray600} = useSurface()
  const name = getKeypadCodeName(code)

  const askToRemove = async () => {
    const question = `Are you sure you want to remove keypad code ${name}?`
    if (await askToConfirm('Remove keypad code', question, 'Remove'))
      await send(removeKeypadCode(owner, code.keypad_code_assignment_id!, name))
  }
  return (
    <KeypadCodeRow name={name} isBusy={isSent} onOpen={onOpen}>
      <Icon
        name="check-circle"
        type="solid"
        size={ICON_SIZE}
        color={isSent ? cvGray600 : positive}
        disabled={isSent}
        onPress={() => void run(askToRemove)}
        accessibilityLabel={`Remove keypad code ${name}`}
      />
    </KeypadCodeRow>
  )
}

export function PendingKeypadCode({code, onOpen}: Props) {
  const {cvGray600} = useSurface()
  const {keypad_code_assignment_status: status, keypad_code_assignment_status_id} = code
  return (
    <KeypadCodeRow
      name={getKeypadCodeName(code)}
      status={status?.name}
      isLeaving={keypad_code_assignment_status_id === PENDING_DELETION}
      onOpen={onOpen}
      mark={
        <Icon
          name="history"
          type="light"
          size={ICON_SIZE}
          color={cvGray600}
          iconStyle={styles.mirrored}
          containerStyle={styles.mark}
        />
      }
    />
  )
}

/** A code that was removed from the keypad, and that the company no longer has either. */
export const GoneKeypadCode = ({code, onOpen}: Props) => (
  <KeypadCodeRow name={getKeypadCodeName(code)} isBusy onOpen={onOpen} />
)

type RowProps = PropsWithChildren<{
  name: string
  status?: string
  /** Whether the code is being removed from the keypad. */
  isLeaving?: boolean
  /** Whether the name is grey, because the code can't be changed now. */
  isBusy?: boolean
  onOpen: () => void
  /** An icon within the area that opens the code. The `children` lie outside it, and can be pressed separately. */
  mark?: ReactNode
}>

function KeypadCodeRow({name, status, isLeaving = false, isBusy = false, onOpen, mark, children}: RowProps) {
  const colored = useStyles()
  return (
    <View style={colored.row}>
      <Touchable style={styles.target} onPress={onOpen}>
        <View style={styles.texts}>
          <Text style={[colored.name, isBusy && colored.busy]}>{name}</Text>
          {status ? <Text style={[colored.status, isLeaving && colored.leaving]}>{status}</Text> : null}
        </View>
        {mark}
      </Touchable>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  target: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: MIN_TOUCH_SIZE},
  texts: {flex: 1},
  mark: {padding: 5},
  mirrored: {transform: [{scaleX: -1}]},
})

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
    backgroundColor: colors.primaryBackground,
  },
  name: {...typography.textM, color: colors.text},
  busy: {color: colors.subtitle},
  status: {...typography.textXS, color: colors.subtitle},
  leaving: {color: colors.negative},
}))
