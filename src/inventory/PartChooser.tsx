import {type ReactNode, useState} from 'react'
import {Keyboard} from 'react-native'

import {SearchedList} from '@/components/modals/SearchedList'
import {Button} from '@/ui-kit/Button'

import type {listState} from './listState'
import {PartRow} from './PartRow'
import type {InventoryScreenProps} from './routes'
import {ScreenFrame} from './ScreenFrame'
import type {Part, StorePart} from './service/records'
import {partOf} from './transaction/transactionRules'

type Props<Entry> = ReturnType<typeof listState> & {
  navigation: Pick<InventoryScreenProps<'WorkOrderTransactionAddPart'>['navigation'], 'goBack' | 'popTo'>
  workOrderId: number | string
  subtitle?: string
  search: string
  setSearch: (text: string) => void
  parts: Entry[]
  canAdd?: (part: Entry) => boolean
  getDetails?: (part: Entry) => string
  drawEnd?: (part: Entry) => ReactNode
}

/** The screen where the user finds a part and adds it to the request. */
export function PartChooser<Entry extends StorePart | Part>({
  navigation,
  workOrderId,
  subtitle,
  parts,
  canAdd = () => true,
  getDetails,
  drawEnd,
  ...list
}: Props<Entry>) {
  // The chosen part is kept here, because the next search may not find it.
  const [choice, setChoice] = useState<Entry>()
  const select = (part: Entry) => {
    Keyboard.dismiss() // the keyboard covers the button
    setChoice(part)
  }
  const add = (part: Entry) => navigation.popTo('WorkOrderTransactionView', {workOrderId, chosen: {part}})
  return (
    <ScreenFrame
      title="Add Part"
      subtitle={subtitle}
      navigation={navigation}
      button={
        <Button
          buttonType="primary"
          title="Add Part to Order"
          disabled={!choice || !canAdd(choice)}
          onPress={() => add(choice!)}
        />
      }
    >
      <SearchedList
        placeholder="Search for a part"
        entries={parts}
        keyOf={({id}) => id}
        renderEntry={part => (
          <PartRow
            part={partOf(part)}
            details={getDetails?.(part)}
            choice={{isSelected: part.id === choice?.id, select: () => select(part)}}
          >
            {drawEnd?.(part)}
          </PartRow>
        )}
        {...list}
      />
    </ScreenFrame>
  )
}
