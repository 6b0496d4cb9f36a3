import {type RefObject, useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {CheckRow} from '@/components/modals/CheckRow'
import {ListSpinner} from '@/components/modals/ListSpinner'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {ActionSheet} from '@/ui-kit/ActionSheet'
import {Button} from '@/ui-kit/Button'
import type {SheetHandle} from '@/ui-kit/Sheet'

import {applyLabel, type FilterSection, nameOf, type Selection, toggle} from './assetFilters'

type Props = {
  setRef: RefObject<SheetHandle | null>
  sections: FilterSection[]
  isLoading: boolean
  /** Loads the options again. Set only if they could not be loaded. */
  reload?: () => void
  applied: Selection
  apply: (chosen: Selection) => void
}

/** Lets the user filter the assets. If the sheet is closed without applying, the choice is forgotten. */
export function AssetFilterSheet({setRef, sections, isLoading, reload, applied, apply}: Props) {
  const [chosen, setChosen] = useState(applied)
  const [open, setOpen] = useState(sections[0].key)
  const close = () => setRef.current?.setModalVisible(false)
  const press = () => {
    apply(chosen)
    close()
  }
  return (
    <ActionSheet
      title="Asset filter"
      setRef={setRef}
      isTall
      onClose={() => {
        setOpen(sections[0].key)
        setChosen(applied)
      }}
      footer={
        <View style={styles.footer}>
          <Button title="Clear All" buttonType="text" onPress={() => setChosen([])} />
          <Button title={applyLabel(chosen, applied)} buttonType="primary" onPress={press} />
        </View>
      }
    >
      {reload && <PickerTryAgain text="The filters could not be loaded." onPress={reload} />}
      {/* While the options load, only the first heading is shown: the others would move when the options arrive. */}
      {(isLoading ? sections.slice(0, 1) : sections).map(({key, label, options}) => (
        <View key={key}>
          <SectionHeader title={label} fold={{isOpen: key === open, toggle: () => setOpen(key)}} />
          {key === open &&
            options.map(option => (
              <CheckRow
                key={option.key}
                label={option.label}
                isChecked={chosen.includes(nameOf(key, option.key))}
                onPress={() => setChosen(toggle(chosen, key, option.key))}
              />
            ))}
        </View>
      ))}
      {isLoading && <ListSpinner />}
    </ActionSheet>
  )
}

const styles = StyleSheet.create({
  footer: {flexDirection: 'row', justifyContent: 'space-between', padding: 16},
})
