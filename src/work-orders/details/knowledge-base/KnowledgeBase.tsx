import {useCallback, useState} from 'react'
import {FlatList, View} from 'react-native'
import {ActivityIndicator} from 'react-native-paper'

import {openWorkOrder} from '@/components/openWorkOrder'
import {ScreenHeader} from '@/components/ScreenHeader'
import {TryAgain} from '@/components/TryAgain'
import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {COLUMN} from '@/ui-kit/column'

import type {DetailsScreenProps} from '../routes'
import {EmptyKnowledgeBaseList} from './EmptyKnowledgeBaseList'
import {KnowledgeBaseEntry} from './KnowledgeBaseEntry'
import {KnowledgeBaseSearch} from './KnowledgeBaseSearch'
import {useKnowledgeBase} from './useKnowledgeBase'

/**
 * The screen that shows how similar problems were solved before. It searches for the make and model of the machine,
 * and for what the user types.
 */
export function KnowledgeBase({navigation, route}: DetailsScreenProps<'WorkOrderKnowledgeBase'>) {
  const {make, model} = route.params
  const [searchText, setSearchText] = useState('')
  const {entries, isLoading, hasFailed, reload, isLoadingMore, hasMoreFailed, loadMore} = useKnowledgeBase({
    make,
    model,
    searchText,
  })
  const showWorkOrder = useCallback((id: number) => openWorkOrder(navigation, id), [navigation])

  const drawEnd = () => {
    if (isLoadingMore) return <Spinner />
    return hasMoreFailed ? <TryAgain text="More entries could not be loaded." onPress={loadMore} /> : null
  }
  const drawInstead = () => {
    if (isLoading) return <Spinner />
    if (!hasFailed) return <EmptyKnowledgeBaseList />
    return <TryAgain text="The entries could not be loaded." onPress={() => void reload()} />
  }
  return (
    <>
      <ScreenHeader title="Knowledge Base" navigation={navigation} />
      <View style={COLUMN}>
        <KnowledgeBaseSearch handleSearch={setSearchText} />
      </View>
      <FlatList
        key={searchText} // Each search begins at the top.
        data={entries}
        keyExtractor={({id}) => String(id)}
        renderItem={({item}) => <KnowledgeBaseEntry entry={item} onPress={showWorkOrder} />}
        ListEmptyComponent={drawInstead()}
        ListFooterComponent={drawEnd()}
        onEndReached={hasMoreFailed ? undefined : loadMore}
        onEndReachedThreshold={0.3}
        contentContainerStyle={{...COLUMN, paddingBottom: 100}} // keeps the last entry above the home button
        {...scrollWhileTyping}
      />
    </>
  )
}

const Spinner = () => <ActivityIndicator style={{margin: 24}} accessibilityLabel="Loading" />
