import {useEffect, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {borders, colors} from './colors'
import {useSurface} from './surface'
import {MIN_TOUCH_SIZE, Touchable} from './Touchable'
import {spacing} from './typography'

type Choice = {key: string; value: string | number}
type Props<Option extends Choice> = {
  options: Option[]
  /** Called with the selected option: at first, after each choice, and whenever `options` or `onChange` change. */
  onChange: (option: Option | undefined) => void
  defaultIndex?: number
  disabled?: boolean
}

/** Lets the user choose one of a few options in a row of equal segments. Screens use `SegmentedControl` instead. */
export function RadioSelect<Option extends Choice>({
  options,
  onChange,
  defaultIndex,
  disabled = false,
}: Props<Option>) {
  const [selectedIndex, setSelectedIndex] = useState(0)

  useEffect(() => void onChange(options[selectedIndex]), [selectedIndex, options, onChange])

  const hasDefault = defaultIndex !== undefined && defaultIndex >= 0 && defaultIndex < options.length
  useEffect(() => {
    // This is an effect, because `onChange` must first be called with the first option, then with the default one.
    // eslint-disable-next-line react-hooks/set-state-in-effect
    if (hasDefault) setSelectedIndex(defaultIndex)
  }, [hasDefault, defaultIndex])

  return (
    <View style={{flexDirection: 'row'}} accessibilityRole="radiogroup">
      {options.map(({key, value}, index) => (
        <Segment
          key={value}
          text={key}
          index={index}
          count={options.length}
          selected={index === selectedIndex}
          onPress={setSelectedIndex}
          disabled={disabled}
        />
      ))}
    </View>
  )
}

type SegmentProps = {
  text: string
  index: number
  count: number
  selected: boolean
  onPress: (index: number) => void
  disabled: boolean
}

function Segment({text, index, count, selected, onPress, disabled}: SegmentProps) {
  const surface = useSurface()
  const color = disabled ? surface.cvBlue200 : surface.primaryBlue
  const fill = disabled ? surface.cvBlue200 : colors.primaryBlue
  return (
    <Touchable
      style={[
        styles.segment,
        index === 0 && styles.first,
        index === count - 1 && styles.last,
        selected && {backgroundColor: fill},
        {borderColor: color},
      ]}
      onPress={() => onPress(index)}
      disabled={disabled}
      accessibilityRole="radio"
      accessibilityState={{checked: selected, disabled}}
      aria-checked={selected}
    >
      <Text numberOfLines={1} style={[styles.text, {color: selected ? colors.white : color}]}>
        {text}
      </Text>
    </Touchable>
  )
}

const {smallRadius, width} = borders

const styles = StyleSheet.create({
  segment: {
    flexGrow: 1,
    flexShrink: 0,
    flexBasis: 0,
    justifyContent: 'center',
    minHeight: MIN_TOUCH_SIZE,
    borderBottomWidth: width,
    borderLeftWidth: width,
    borderTopWidth: width,
    padding: spacing.spacingBase,
  },
  first: {borderTopLeftRadius: smallRadius, borderBottomLeftRadius: smallRadius},
  last: {borderTopRightRadius: smallRadius, borderBottomRightRadius: smallRadius, borderRightWidth: width},
  text: {textAlign: 'center'},
})
