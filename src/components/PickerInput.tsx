import type {ComponentProps, ReactNode} from 'react'
import {type GestureResponderEvent, Keyboard, Pressable, StyleSheet, View} from 'react-native'
import {TextInput} from 'react-native-paper'

import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {CloseLineIcon} from '@/ui-kit/icons/iconKit'
import {notePress} from '@/ui-kit/modals/focus'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

export type PickerInputProps = Omit<
  ComponentProps<typeof TextInput>,
  'value' | 'onPress' | 'right' | 'ref' | 'theme'
> & {
  /** The chosen value as a text. */
  value: string
  onPress: () => void
  /** Clears the field. Without it, the user can only choose another value. */
  onClear?: () => void
  /** Draws an icon at the right end while there is nothing to clear. */
  drawEmptyIcon?: (color: string) => ReactNode
  pressableTestID?: string
}

const ICON_WIDTH = 52
const ICON = {width: MIN_TOUCH_SIZE, height: MIN_TOUCH_SIZE, margin: 0}

/** A field in which the user can't type. A press opens a picker that fills it. */
export function PickerInput({
  value,
  onPress,
  onClear,
  drawEmptyIcon,
  pressableTestID,
  ...inputProps
}: PickerInputProps) {
  const {colors} = useAppTheme()
  const {disabled, label} = inputProps
  const ink = disabled ? colors.onSurfaceDisabled : colors.onSurface
  const isClearable = Boolean(value && onClear)
  const name = typeof label === 'string' ? label : ''
  const open = (event: GestureResponderEvent) => {
    notePress(event)
    onPress()
    Keyboard.dismiss() // the keyboard of another field would cover the picker
  }
  return (
    <View>
      <TextInput
        mode="outlined"
        {...inputProps}
        value={value}
        editable={false}
        // Without this, a disabled field has no frame in the dark theme.
        outlineStyle={disabled && {borderColor: colors.surfaceDisabled}}
        // Screen readers read the press area that lies above this field.
        aria-hidden
        tabIndex={-1}
        right={
          isClearable ? (
            <TextInput.Icon
              icon={() => <CloseLineIcon fill={ink} testID="close" />}
              style={ICON}
              onPress={() => {
                guardLastPress() // the cross gives way to the picker
                onClear?.()
              }}
              disabled={disabled}
              accessibilityLabel={`Clear ${name}`}
            />
          ) : (
            drawEmptyIcon && (
              <TextInput.Icon style={ICON} icon={() => drawEmptyIcon(ink)} disabled={disabled} aria-hidden />
            )
          )
        }
      />
      <Pressable
        style={[StyleSheet.absoluteFill, isClearable && {right: ICON_WIDTH}]}
        onPress={open}
        disabled={disabled}
        accessibilityRole="button"
        accessibilityLabel={[name, value].filter(Boolean).join(', ')}
        testID={pressableTestID}
      />
    </View>
  )
}
