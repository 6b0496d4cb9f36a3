import {type ReactNode, useEffect, useEffectEvent, useState} from 'react'
import {Text} from 'react-native'

import {DetailLineItem} from '@/components/DetailLineItem'
import {SearchedList} from '@/components/modals/SearchedList'
import {Modal} from '@/ui-kit/Modal'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {doesStringContainSearchValue} from '../texts'

type ListProps<Item> = {
  data: Item[]
  isPending: boolean
  /** Called each time the picker is shown. Resolves to whether the items were loaded. */
  load: () => Promise<boolean>
  failureText: string
  noDataMessage: string
  keyExtractor: (item: Item) => string
  /** The texts in which the search looks for an item. */
  searchTextsOf: (item: Item) => (string | number | null | undefined)[]
  renderLabel: (item: Item) => ReactNode
  renderSubLabel: (item: Item) => ReactNode
  onItemPress: (item: Item) => void
}

type Props<Item> = ListProps<Item> & {title: string; isVisible: boolean; onCancel: () => void}

/** Lets the user choose one of the server's items. The caller must hide the picker after a choice. */
export function Picker<Item>({title, isVisible, onCancel, ...list}: Props<Item>) {
  return (
    <Modal title={title} isVisible={isVisible} close={onCancel} roundedEdges={false}>
      <PickerList {...list} />
    </Modal>
  )
}

function PickerList<Item>({
  data,
  isPending,
  load,
  failureText,
  noDataMessage,
  keyExtractor,
  searchTextsOf,
  renderLabel,
  renderSubLabel,
  onItemPress,
}: ListProps<Item>) {
  const [search, setSearch] = useState('')
  const [hasFailed, setHasFailed] = useState(false)

  const loadItems = () => void load().then(isLoaded => setHasFailed(!isLoaded))
  const loadFirst = useEffectEvent(loadItems)
  useEffect(() => loadFirst(), [])
  const retry = () => {
    setHasFailed(false)
    loadItems()
  }

  const wanted = search.trim()
  const found = data.filter(item =>
    searchTextsOf(item).some(text => doesStringContainSearchValue(String(text ?? ''), wanted)),
  )
  return (
    <SearchedList
      placeholder="Search"
      search={search}
      setSearch={setSearch}
      entries={found}
      keyOf={keyExtractor}
      renderEntry={item => (
        <DetailLineItem label={renderLabel(item)} forceShow onPress={() => onItemPress(item)}>
          {renderSubLabel(item)}
        </DetailLineItem>
      )}
      emptyText={isPending ? undefined : data.length > 0 ? 'Nothing matches this search.' : noDataMessage}
      isLoading={isPending}
      failure={hasFailed ? {text: failureText, onPress: retry} : undefined}
    />
  )
}

/** The small line under an item's name. */
export function SubLabel({text}: {text?: string | null}) {
  const styles = useStyles()
  return text ? <Text style={styles.subLabel}>{text}</Text> : null
}

const useStyles = surfaceStyles(colors => ({subLabel: {...typography.textS, color: colors.cvGray700}}))
