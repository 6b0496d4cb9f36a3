import {useState} from 'react'
import {StyleSheet, View} from 'react-native'

import type {CompanyTag} from '@/api-types/workOrders'

import {TagChips} from '../pickers/TagChips'
import {TagModal} from './TagModal'

type Props = {tags: CompanyTag[]; setTags: (tags: CompanyTag[]) => void}

/** The tags of a new work order. */
export function Tags({tags, setTags}: Props) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <View style={styles.field}>
      <TagChips tags={tags} onPress={() => setIsOpen(true)} />
      <TagModal isVisible={isOpen} closeModal={() => setIsOpen(false)} currentTags={tags} setTags={setTags} />
    </View>
  )
}

export default Tags

const styles = StyleSheet.create({field: {marginTop: 15, marginHorizontal: 10}})
