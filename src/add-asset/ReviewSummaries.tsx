import {StyleSheet, View} from 'react-native'
import {Button, Divider, Text} from 'react-native-paper'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {type AssetField, type AssetFormValues, getDisplayValue, isVehicle} from '@/assets/form/assetForm'
import {Icon} from '@/components/Icon'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

const {pressAssetTypeAddDetails, pressAssetDetailsAddDetails} = AnalyticsEventCatalog.events.addAsset

type Line = [label: string, field: AssetField, testID: string]

type SummaryProps = {
  title: string
  form: AssetFormValues
  lines: Line[]
  onAdd: () => void
  testID: string
}

function Summary({title, form, lines, onAdd, testID}: SummaryProps) {
  const {colors} = useAppTheme()
  return (
    <>
      <Divider bold />
      <View>
        <View style={styles.header}>
          <Text variant="titleMedium" accessibilityRole="header">
            {title}
          </Text>
          <Button
            contentStyle={styles.button}
            icon={() => <Icon name="ri-arrow-right-s-line" size={24} color={colors.primary} />}
            onPress={onAdd}
            accessibilityLabel={`Add Details, ${title}`}
            testID={testID}
          >
            Add Details
          </Button>
        </View>
        {lines.map(([label, field, lineID]) => (
          <Text key={lineID} variant="bodyLarge" style={styles.line}>
            <Text testID={`${lineID}-label`}>{label.endsWith('?') ? `${label} ` : `${label}: `}</Text>
            <Text style={{color: colors.secondary}} testID={`${lineID}-value`}>
              {getDisplayValue(form, field) ?? '--'}
            </Text>
          </Text>
        ))}
      </View>
    </>
  )
}

type Props = Pick<SummaryProps, 'form' | 'onAdd'>

/** The make, model, category and class of the new asset. */
export function MainDetails({form, onAdd}: Props) {
  const lines: Line[] = [
    ['Make', 'assetMake', 'asset-make'],
    ['Model', form.assetCustomModel ? 'assetCustomModel' : 'assetModel', 'asset-model'],
    ['Category', 'assetCategory', 'asset-category'],
    ['Class', 'assetClass', 'asset-class'],
  ]
  const add = () => {
    pressAssetTypeAddDetails()
    onAdd()
  }
  return <Summary title="Asset Type" form={form} lines={lines} onAdd={add} testID="add-main-details" />
}

export function AdditionalDetailsSummary({form, onAdd}: Props) {
  const ofVehicle: Line[] = [
    ['DOT Number', 'assetDotNumber', 'asset-dot-number'],
    ['Driver Name', 'assetDriverName', 'asset-driver-name'],
  ]
  const lines: Line[] = [
    ['Branch', 'assetBranch', 'asset-branch'],
    ['What are you listing?', 'assetName', 'asset-name'],
    ['Configuration/Options', 'assetDescription', 'asset-description'],
    ['Year', 'assetYear', 'asset-year'],
    ['Purchase Date', 'assetPurchaseDate', 'asset-purchase-date'],
    ['Purchase Price', 'assetPurchasePrice', 'asset-purchase-price'],
    ['Hours', 'assetHours', 'asset-hours'],
    isVehicle(form)
      ? ['Odometer', 'assetOdometer', 'asset-odometer']
      : ['Serial', 'assetSerial', 'asset-serial'],
    ...(isVehicle(form) ? ofVehicle : []),
    ['Tracker', 'assetTracker', 'asset-tracker'],
    ['Placed in Service Date', 'assetPlacedInServiceDate', 'asset-placed-in-service-date'],
    ['Groups', 'assetGroup', 'asset-group'],
  ]
  const add = () => {
    pressAssetDetailsAddDetails()
    onAdd()
  }
  return (
    <Summary
      title="Additional Details"
      form={form}
      lines={lines}
      onAdd={add}
      testID="add-additional-details"
    />
  )
}

const styles = StyleSheet.create({
  header: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  button: {flexDirection: 'row-reverse', minHeight: MIN_TOUCH_SIZE},
  line: {paddingVertical: 4},
})
