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
  /** Told the choice when "Select" is pressed. The caller hides the picker. */
  selectItem: (item: string) => void
  cancelPress: () => void
  isVisible?: boolean
  isLoading?: boolean
  /** Called each time the picker has appeared: the moment to load its entries. */
  onOpenCallback?: () => void
  /** Says why there is nothing to choose from, or offers a way on. */
  emptyList?: ReactElement
  searchText?: string
  setSearchText?: (text: string) => void
}

/** The caller's text, which the user may then change; it takes every new text of the caller. */
function useTextSeededBy(seed = '') {
  const [text, setText] = useState(seed)
  const [lastSeed, setLastSeed] = useState(seed)
  if (seed !== lastSeed) {
    setLastSeed(seed)
    setText(seed)
  }
  return [text, setText] as const
}

/** One choice among texts, with a search. */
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

  // What has no name on the server can't be told from the others.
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
        key={search} // What is found begins at the top.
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
