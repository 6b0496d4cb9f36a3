import {type ReactElement, type ReactNode, useState} from 'react'
import {SectionList, type StyleProp, StyleSheet, Text, type ViewStyle} from 'react-native'

import type {BranchRecord} from '@/api-types/people'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {ROWS_NEARBY} from '@/ui-kit/rowsNearby'
import {useSurface} from '@/ui-kit/surface'

import {BranchPickerListItem} from './BranchPickerListItem'

const FIRST_ROWS = 10

export type BranchSection = {title: string; branches: BranchRecord[]; isMSP?: boolean}

type Props = {
  sections: BranchSection[]
  /** Lets the user fold each section. */
  accordion?: boolean
  selectedBranches: BranchRecord[]
  onPressBranch: (branch: BranchRecord) => void
  listItemRight?: (isSelected: boolean) => ReactNode
  query: string
  ListHeaderComponent?: ReactElement | null
  ListEmptyComponent?: ReactElement | null
  style?: StyleProp<ViewStyle>
}

// The check mark has its space in every row, so that a long name doesn't wrap differently when it is ticked.
const checkMark = (isSelected: boolean) => (
  <Icon
    name="check"
    type="light"
    size={20}
    color={colors.primary}
    containerStyle={!isSelected && styles.hidden}
  />
)

/** Shows the branches in one scrolling list, so that only the rows near the screen are drawn. */
export function BranchPickerList({
  sections,
  accordion = false,
  selectedBranches,
  onPressBranch,
  listItemRight = checkMark,
  query,
  ListHeaderComponent,
  ListEmptyComponent,
  style,
}: Props) {
  // The folded sections, each with the search text at that time. A new search opens them, as it may find something.
  const [foldedAt, setFoldedAt] = useState<Record<string, string>>({})
  const {text: ink} = useSurface()
  const selectedIds = new Set(selectedBranches.map(({branch_id}) => branch_id))

  const isOpen = (title: string) => !(title in foldedAt) || (query !== '' && foldedAt[title] !== query)
  const toggle = (title: string) => {
    const {[title]: _, ...others} = foldedAt
    setFoldedAt(isOpen(title) ? {...others, [title]: query} : others)
  }

  const drawHeader = ({title, branches, isMSP}: BranchSection) => {
    const selectedCount = branches.filter(({branch_id}) => selectedIds.has(branch_id)).length
    const kind = accordion ? 'accordion' : 'section'
    return (
      <SectionHeader
        title={title}
        fold={accordion ? {isOpen: isOpen(title), toggle: () => toggle(title)} : undefined}
        testID={`${isMSP ? 'msp-' : ''}branch-picker-${kind}-list`}
      >
        {accordion && selectedCount > 0 && (
          <Text style={[styles.count, {color: ink}]} testID="branch-picker-accordion-list-num-selected">
            {selectedCount} selected
          </Text>
        )}
      </SectionHeader>
    )
  }

  return (
    <SectionList
      key={query} // Each new search begins at the top of the list.
      style={[styles.list, style]}
      sections={sections
        .filter(({branches}) => branches.length > 0)
        .map(section => ({...section, data: isOpen(section.title) ? section.branches : []}))}
      keyExtractor={({branch_id}) => String(branch_id)}
      initialNumToRender={FIRST_ROWS}
      {...scrollWhileTyping}
      {...ROWS_NEARBY}
      stickySectionHeadersEnabled
      extraData={selectedIds}
      ListHeaderComponent={ListHeaderComponent}
      ListEmptyComponent={ListEmptyComponent}
      renderSectionHeader={({section}) => drawHeader(section)}
      renderItem={({item, section}) => (
        <BranchPickerListItem
          branch={item}
          isMSP={section.isMSP}
          isSelected={selectedIds.has(item.branch_id)}
          onPressBranch={onPressBranch}
          right={listItemRight}
        />
      )}
    />
  )
}

const styles = StyleSheet.create({
  list: {flex: 1},
  hidden: {opacity: 0},
  count: {fontSize: normalizeText(13)},
})
