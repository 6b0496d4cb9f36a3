import {Fragment} from 'react'
import {View} from 'react-native'

import {useWarranties} from '@/api/queries/services'
import {getFormattedDateWithMonthDayYear} from '@/api/rules/workOrderRules'
import type {AssetRecord} from '@/api-types/assets'
import {LineTryAgain} from '@/components/LineTryAgain'
import {TextRow} from '@/components/TextRow'
import {Card} from '@/ui-kit/Card'

/** Shows which parts have a warranty, and until when. */
export function WarrantiesCard({asset}: {asset: AssetRecord}) {
  const {data, isPending, refetch} = useWarranties(asset.asset_id)
  if (!data && !isPending) {
    return <LineTryAgain text="The warranties could not be loaded." onPress={() => void refetch()} />
  }

  const hasNone = data?.length === 0
  return (
    <>
      <Card.LineItem label="Warranty" value={hasNone ? 'None' : undefined} hideBottomBorder={!hasNone} />
      {isPending && (
        <View style={{paddingHorizontal: 15, paddingBottom: 15}}>
          <TextRow />
        </View>
      )}
      {data?.map(({warranty_id, description, warranty_items = []}, index) => (
        <Fragment key={warranty_id}>
          <Card.LineItem
            label={description}
            labelNumberOfLines={0}
            rightSideStyles={{flex: 0}}
            hideBottomBorder={warranty_items.length > 0}
          />
          {warranty_items.map(item => (
            <Card.LineItem
              key={item.warranty_item_id}
              label={item.description}
              labelNumberOfLines={0}
              labelStyles={{fontWeight: '400'}}
              value={getFormattedDateWithMonthDayYear(item.end_date)}
              hideBottomBorder={index < data.length - 1}
            />
          ))}
        </Fragment>
      ))}
    </>
  )
}
