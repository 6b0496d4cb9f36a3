import {View} from 'react-native'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

import {HARD_DOWN, type NewInspectionItem, SOFT_DOWN} from './failedItems'
import {RadioIcon} from './RadioSelect'

type Props = {
  inspectionItem: Pick<NewInspectionItem, 'severity_level_id'>
  onChange: (severityLevelId: string) => void
}

const LEVELS = [
  {label: 'Soft down', value: SOFT_DOWN},
  {label: 'Hard down', value: HARD_DOWN},
]

const StyledTouchableLevel = styled(Touchable)`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
  min-height: ${MIN_TOUCH_SIZE}px;
`

export const InspecitonItemSeverityPicker = ({inspectionItem, onChange}: Props) => (
  <View accessibilityRole="radiogroup" accessibilityLabel="Severity">
    {LEVELS.map(({label, value}) => {
      const isSelected = inspectionItem.severity_level_id === value
      return (
        <StyledTouchableLevel
          key={value}
          onPress={() => onChange(value)}
          accessibilityRole="radio"
          accessibilityLabel={label}
          aria-checked={isSelected}
        >
          <Text variant="bodyLarge">{label}</Text>
          <RadioIcon isSelected={isSelected} />
        </StyledTouchableLevel>
      )
    })}
  </View>
)
