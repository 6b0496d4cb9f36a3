import {type ReactElement, type ReactNode, useState} from 'react'
import {SectionList, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {List, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import type {BranchRecord} from '@/api-types/people'
import {Icon} from '@/components/Icon'
import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {BranchPickerListItem} from './BranchPickerListItem'

const FIRST_ROWS = 25

export type BranchSection = {title: string; branches: BranchRecord[]; isMSP?: boolean}

type Props = {
  sections: BranchSection[]
  /** Each section can be folded away. */
  accordion?: boolean
  selectedBranches: BranchRecord[]
  onPressBranch: (branch: BranchRecord) => void
  listItemRight?: (isSelected: boolean) => ReactNode
  query: string
  ListEmptyComponent?: ReactElement | null
  style?: StyleProp<ViewStyle>
}

const StyledViewHeader = styled.View`
  background-color: ${({theme}) => theme.colors.surface};
`
const StyledViewHeaderEnd = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${({theme}) => theme.spacing.sm}px;
`

const checkMark = (isSelected: boolean) => isSelected && <Icon name="ri-check-line" size={24} />

type HeaderProps = {
  section: BranchSection
  accordion: boolean
  isOpen: boolean
  selectedCount: number
  onPress: () => void
}

function SectionHeader({section: {title, isMSP}, accordion, isOpen, selectedCount, onPress}: HeaderProps) {
  const testID = `${isMSP ? 'msp-' : ''}branch-picker-${accordion ? 'accordion' : 'section'}-list`
  if (!accordion) {
    return (
      <StyledViewHeader testID={testID}>
        <List.Subheader>{title}</List.Subheader>
      </StyledViewHeader>
    )
  }
  return (
    <StyledViewHeader>
      <List.Item
        title={title}
        titleStyle={{fontWeight: 'bold'}}
        onPress={onPress}
        accessibilityRole="button"
        aria-expanded={isOpen}
        right={() => (
          <StyledViewHeaderEnd>
            {selectedCount > 0 && (
              <Text testID="branch-picker-accordion-list-num-selected">{selectedCount} selected</Text>
            )}
            <Icon name={isOpen ? 'ri-arrow-up-s-line' : 'ri-arrow-down-s-line'} size={24} />
          </StyledViewHeaderEnd>
        )}
        testID={testID}
      />
    </StyledViewHeader>
  )
}

/** The branches in one scrolling list, so that only the rows near the screen are drawn. */
export function BranchPickerList({
  sections,
  accordion = false,
  selectedBranches,
  onPressBranch,
  listItemRight = checkMark,
  query,
  ListEmptyComponent,
  style,
}: Props) {
  // A section is folded for the search at which it was: a new search may find something in it.
  const [foldedAt, setFoldedAt] = useState<Record<string, string>>({})
  const {spacing} = useAppTheme()
  const selectedIds = new Set(selectedBranches.map(({branch_id}) => branch_id))

  const isOpen = (title: string) => !(title in foldedAt) || (query !== '' && foldedAt[title] !== query)
  const toggle = (title: string) => {
    const {[title]: _, ...others} = foldedAt
    setFoldedAt(isOpen(title) ? {...others, [title]: query} : others)
  }

  return (
    <SectionList
      style={[styles.list, style]}
      contentContainerStyle={{paddingBottom: spacing.md}}
      sections={sections.map(section => ({...section, data: isOpen(section.title) ? section.branches : []}))}
      keyExtractor={({branch_id}) => String(branch_id)}
      initialNumToRender={FIRST_ROWS}
      {...scrollWhileTyping}
      stickySectionHeadersEnabled
      extraData={selectedIds}
      ListEmptyComponent={ListEmptyComponent}
      renderSectionHeader={({section}) => (
        <SectionHeader
          section={section}
          accordion={accordion}
          isOpen={isOpen(section.title)}
          selectedCount={section.branches.filter(({branch_id}) => selectedIds.has(branch_id)).length}
          onPress={() => toggle(section.title)}
        />
      )}
      renderItem={({item, section}) => (
        <BranchPickerListItem
          branch={item}
          isMSP={section.isMSP}
          isSelected={selectedIds.has(item.branch_id)}
          onPressBranch={onPressBranch}
          right={listItemRight}
        />
      )}
      renderSectionFooter={() => <View />}
    />
  )
}

const styles = StyleSheet.create({list: {flex: 1}})
