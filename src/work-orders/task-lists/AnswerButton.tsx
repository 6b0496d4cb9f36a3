import {Keyboard, Text} from 'react-native'

import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'

import type {TaskLook} from './taskRules'

type Props = {
  label: string
  look: TaskLook
  size?: number
  role: 'checkbox' | 'radio'
  isChosen: boolean
  onPress: () => void
}

/** A button that answers a task with one press. It is large enough for gloves. */
export function AnswerButton({label, look, size = 60, role, isChosen, onPress}: Props) {
  const styles = useStyles()
  const surface = useSurface()
  const press = () => {
    Keyboard.dismiss() // The keyboard may still be open from the text of another task.
    onPress()
  }
  return (
    <Touchable
      style={styles.button}
      onPress={press}
      accessibilityRole={role}
      accessibilityState={{checked: isChosen}}
      aria-checked={isChosen}
    >
      <Icon {...look} color={surface[look.color]} size={size} />
      <Text style={styles.label}>{label}</Text>
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  button: {alignItems: 'center', justifyContent: 'center', gap: 8, minWidth: 120, padding: 16},
  label: {
    color: colors.text,
    fontSize: normalizeText(14),
    fontWeight: '600',
    textTransform: 'uppercase',
  },
}))
