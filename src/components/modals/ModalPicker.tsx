import {type ReactElement, useEffect, useEffectEvent, useState} from 'react'
import {FlatList} from 'react-native'

import {ListRow} from '@/components/ListRow'
import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {colors} from '@/ui-kit/colors'
import {ROWS_NEARBY} from '@/ui-kit/rowsNearby'
import {surfaceStyles} from '@/ui-kit/surface'

import {ModalWrapper} from './ModalWrapper'
import {Search} from './Search'
import {SectionHeader} from './SectionHeader'

type Props = {
  headerText: string
  pickerValues: string[]
  selectedItem?: string
  /** Called with the choice when the user presses "Select". The caller must hide the picker. */
  selectItem: (item: string) => void
  cancelPress: () => void
  isVisible?: boolean
  isLoading?: boolean
  /** Called each time the picker has opened. Load its entries here. */
  onOpenCallback?: () => void
  /** Shown if there is nothing to choose from. It can say why, or offer what to do next. */
  emptyList?: ReactElement
  searchText?: string
  setSearchText?: (text: string) => void
}

/** Holds a text that begins as the caller's text. The user can change it, and a new text of the caller replaces it. */
function useTextSeededBy(seed = '') {
  const [text, setText] = useState(seed)
  const [lastSeed, setLastSeed] = useState(seed)
  if (seed !== lastSeed) {
    setLastSeed(seed)
    setText(seed)
  }
  return [text, setText] as const
}

/** Lets the user choose one of several texts, with a search. */
export function ModalPicker({
  headerText,
  pickerValues,
  selectedItem,
  selectItem,
  cancelPress,
  isVisible,
  isLoading,
  onOpenCallback,
  emptyList = <Placeholder text={onOpenCallback ? 'None Selected' : 'Use search to list results'} />,
  searchText,
  setSearchText,
}: Props) {
  const styles = useStyles()
  const [search, setSearch] = useTextSeededBy(searchText)
  const [choice, setChoice] = useTextSeededBy(selectedItem)

  const reportSearch = useEffectEvent((text: string) => setSearchText?.(text))
  useEffect(() => void reportSearch(search), [search])

  // Entries without a name are left out, because the user couldn't tell them apart.
  const entries = pickerValues.filter(entry => entry?.toLowerCase().includes(search.toLowerCase()))

  return (
    <ModalWrapper
      title={headerText}
      isVisible={isVisible}
      close={cancelPress}
      onShow={onOpenCallback}
      showLoadingSpinner={isLoading}
    >
      <Search placeholder="Search Items" value={search} onChangeText={setSearch} />
      <SectionHeader title="Selected" />
      {choice ? <Entry text={choice} isChosen /> : <Placeholder text="None Selected" />}
      <SectionHeader title={headerText} />
      <FlatList
        key={search} // Each new search begins at the top of the list.
        data={entries}
        keyExtractor={(entry, index) => `${entry} ${index}`}
        renderItem={({item}) => (
          <Entry text={item} isChosen={item === choice} onPress={() => setChoice(item)} />
        )}
        ListEmptyComponent={search ? null : emptyList}
        {...scrollWhileTyping}
        {...ROWS_NEARBY}
        style={styles.list}
      />
      <ModalWrapper.ActionButton title="Select" disabled={!choice} onPress={() => selectItem(choice)} />
    </ModalWrapper>
  )
}

const Entry = ({text, isChosen, onPress}: {text: string; isChosen: boolean; onPress?: () => void}) => (
  <ListRow
    title={text}
    chevron={false}
    rightIcon={
      isChosen
        ? {name: 'check', type: 'light', color: colors.primary, accessibilityLabel: 'Chosen'}
        : undefined
    }
    onPress={onPress}
  />
)

function Placeholder({text}: {text: string}) {
  const styles = useStyles()
  return <ListRow title={text} titleStyle={styles.placeholder} chevron={false} />
}

const useStyles = surfaceStyles(colors => ({
  placeholder: {color: colors.subtitle},
  list: {flex: 1, marginBottom: 10},
}))
