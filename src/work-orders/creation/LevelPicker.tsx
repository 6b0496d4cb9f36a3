import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {FlatList, StyleSheet, View} from 'react-native'

import type {SeverityLevel, UrgencyLevel} from '@/api-types/workOrders'
import {DetailLineItem} from '@/components/DetailLineItem'
import {ListSpinner} from '@/components/modals/ListSpinner'
import {ModalWrapper} from '@/components/modals/ModalWrapper'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {useAppDispatch} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {colors} from '@/ui-kit/colors'

import {loadSeverityLevels, loadUrgencyLevels} from '../pickers/levels'

type Props<Level> = {
  isVisible?: boolean
  /** Called when the picker closes, also after `actionPress`. */
  close: () => void
  title?: string
  /** Called with the marked level when the user presses the button. */
  actionPress?: (level: Level) => void
  /** Called each time the user marks a level. */
  onSelect?: (level: Level) => void
}

type LevelsProps<Level> = Omit<Props<Level>, 'isVisible' | 'title'> & {
  name: string
  load: () => AppThunk<Promise<Level[]>>
}

/**
 * Loads the levels. Mount it only while the picker is open, so that it loads them anew each time, and none is marked.
 */
function Levels<Level extends {id: number; name: string}>({
  name,
  load,
  close,
  actionPress,
  onSelect,
}: LevelsProps<Level>) {
  const dispatch = useAppDispatch()
  const [marked, setMarked] = useState<Level>()
  const {data, isLoading, isError, refetch} = useQuery({
    queryKey: [name],
    queryFn: () => dispatch(load()),
    gcTime: 0,
    retry: false,
  })

  const mark = (level: Level) => {
    setMarked(level)
    onSelect?.(level)
  }
  const hand = (level: Level) => {
    actionPress?.(level)
    close()
  }
  return (
    <View style={styles.fill}>
      <FlatList
        data={data}
        keyExtractor={({id}) => String(id)}
        renderItem={({item}) =>
          item.id === marked?.id ? (
            <DetailLineItem label={item.name} rightIcon={CHECK} forceShow />
          ) : (
            <DetailLineItem label={item.name} onPress={() => mark(item)} forceShow />
          )
        }
        ListEmptyComponent={
          isError ? (
            <PickerTryAgain text="The levels could not be loaded." onPress={() => void refetch()} />
          ) : null
        }
      />
      {marked && <ModalWrapper.ActionButton title={`Select ${marked.name}`} onPress={() => hand(marked)} />}
      {isLoading && <ListSpinner />}
    </View>
  )
}

const CHECK = {name: 'check', type: 'light', size: 20, color: colors.primary, accessibilityLabel: 'Selected'}

/** Asks whether the asset can still work. */
export const SeverityPicker = ({title = 'Select Severity', ...props}: Props<SeverityLevel>) => (
  <ModalWrapper title={title} isVisible={props.isVisible} close={props.close}>
    <Levels {...props} name="severity-levels" load={loadSeverityLevels} />
  </ModalWrapper>
)

/** Asks how soon the work is needed. */
export const UrgencyLevelPicker = ({title = 'Select Urgency', ...props}: Props<UrgencyLevel>) => (
  <ModalWrapper title={title} isVisible={props.isVisible} close={props.close}>
    <Levels {...props} name="urgency-levels" load={loadUrgencyLevels} />
  </ModalWrapper>
)

const styles = StyleSheet.create({fill: {flex: 1}})
