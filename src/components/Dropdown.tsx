import {useRef} from 'react'
import {Text} from 'react-native'

import {ActionSheet, type ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {colors} from '@/ui-kit/colors'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

import {Icon} from './Icon'
import {ListRow} from './ListRow'

type Option<Value> = {value: Value; label: string}

type Props<Value> = {
  /** Tells the user what they choose here. */
  title: string
  options: Option<Value>[]
  value: Value
  onChange: (value: Value) => void
}

const CHECK = {name: 'check', type: 'light', color: colors.primary, accessibilityLabel: 'Chosen'} as const

/** Shows the chosen option. A press opens a list of all options. */
export function Dropdown<Value extends string | number | null>({
  title,
  options,
  value,
  onChange,
}: Props<Value>) {
  const styles = useStyles()
  const sheet = useRef<ActionSheetHandle>(null)
  const chosen = options.find(option => option.value === value)

  const choose = (option: Option<Value>) => {
    sheet.current?.setModalVisible(false)
    onChange(option.value)
  }
  return (
    <>
      <Touchable
        style={styles.field}
        onPress={() => sheet.current?.setModalVisible(true)}
        accessibilityLabel={`${title}: ${chosen?.label ?? ''}`}
      >
        <Text style={styles.text}>{chosen?.label}</Text>
        <Icon name="ri-arrow-down-s-line" size={24} />
      </Touchable>
      <ActionSheet title={title} setRef={sheet}>
        {options.map(option => (
          <ListRow
            key={option.value}
            title={option.label}
            chevron={false}
            rightIcon={option === chosen ? CHECK : undefined}
            onPress={() => choose(option)}
          />
        ))}
      </ActionSheet>
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'stretch',
    gap: 8,
    minHeight: MIN_TOUCH_SIZE,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: colors.border,
  },
  text: {flex: 1, color: colors.text, fontSize: 16},
}))
