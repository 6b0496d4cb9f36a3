import {useQuery} from '@tanstack/react-query'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'

import {Button} from '@/components/Button'
import {CodeCamera} from '@/platform/codeCamera'
import {device} from '@/platform/device'
import {logError} from '@/platform/logError'
import {colors, hexToRgba} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {useInsets} from '@/ui-kit/insets'

import type {AddAssetScreenProps} from '../routes'
import {useWizard} from '../wizard'
import {getVINFromBarcodes, getVINFromTexts} from './findVin'
import {lookUpVehicle, toFormChanges} from './lookUpVehicle'

const UNSUPPORTED = 'Unsupported Barcode in VIN Scanner'

/** Returns a function that logs barcodes without a VIN. It logs each code once, however long the camera sees it. */
function useForeignCodes() {
  const noted = useRef(new Set<string>())
  return (values: string[]) => {
    for (const value of values.filter(code => !noted.current.has(code))) {
      noted.current.add(value)
      logError(UNSUPPORTED, {error: new Error(UNSUPPORTED), context: {barcode: value}})
    }
  }
}

function usePortrait() {
  useEffect(() => {
    const lock = device.lockToPortrait().catch(() => {})
    return () => void lock.then(device.unlockOrientation).catch(() => {})
  }, [])
}

/** The screen that reads a vehicle's VIN with the camera, and fills in what the VIN tells about the vehicle. */
export function VINScanner({navigation}: AddAssetScreenProps<'Scanner'>) {
  const {change} = useWizard()
  const insets = useInsets()
  const [hasCamera, setHasCamera] = useState(false)
  const [isTorchOn, setIsTorchOn] = useState(false)
  const [vin, setVin] = useState<string>()
  const noteForeignCodes = useForeignCodes()
  usePortrait()

  const {data, isFetching, isError} = useQuery({
    queryKey: ['vehicle-information', vin],
    queryFn: () => lookUpVehicle(vin!),
    enabled: vin !== undefined,
    retry: false,
    // Not cached: if the catalogue could not be reached, scanning the plate again must send a new request.
    gcTime: 0,
  })
  const leave = () => {
    if (navigation.isFocused()) navigation.goBack()
  }
  const finish = useEffectEvent((vehicle: NonNullable<typeof data>) => {
    change(toFormChanges(vehicle))
    leave()
  })
  useEffect(() => {
    if (data) finish(data)
  }, [data])

  const read = (found: string | undefined) => {
    // Only the first vehicle counts, because the screen is about to close.
    if (found && !data) setVin(found)
  }
  const readBarcodes = (values: string[]) => {
    const found = getVINFromBarcodes(values)
    if (found) read(found)
    else noteForeignCodes(values)
  }
  const takeAsRead = () => {
    change({assetVin: vin})
    leave()
  }

  return (
    <View style={styles.screen} testID="camera-view">
      <CodeCamera
        isTorchOn={isTorchOn}
        onAccess={setHasCamera}
        onBarcodes={readBarcodes}
        onTexts={texts => read(getVINFromTexts(texts))}
      />
      {hasCamera ? (
        <View style={[styles.cover, {paddingTop: insets.top + 8, paddingBottom: insets.bottom + 24}]}>
          <View style={styles.row}>
            <Icon name="times" size={30} color={colors.white} onPress={leave} accessibilityLabel="Close" />
            <Icon
              name="bolt"
              type={isTorchOn ? 'solid' : 'regular'}
              size={30}
              color={colors.white}
              onPress={() => setIsTorchOn(!isTorchOn)}
              accessibilityLabel={isTorchOn ? 'Switch the light off' : 'Switch the light on'}
            />
          </View>
          <View style={styles.frame}>
            {isFetching && <ActivityIndicator size="large" color={colors.orange} />}
          </View>
          <View style={styles.foot}>
            <Text style={styles.text} accessibilityLiveRegion="polite">
              {isFetching
                ? `Looking up ${vin}...`
                : isError
                  ? `${vin} could not be looked up`
                  : 'Point your camera at a vehicle VIN or barcode'}
            </Text>
            {isError && <Button title="Use this VIN" buttonType="primary" onPress={takeAsRead} />}
          </View>
        </View>
      ) : (
        <View style={styles.refused}>
          <Text style={styles.text}>Please enable camera permission to use this feature.</Text>
          <Button title="Go Back" buttonType="primary" onPress={leave} />
        </View>
      )}
    </View>
  )
}

const SHADE = hexToRgba(colors.black, 0.45)

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colors.black},
  cover: {...StyleSheet.absoluteFill, justifyContent: 'space-between', alignItems: 'center'},
  row: {flexDirection: 'row', justifyContent: 'space-between', width: '100%', paddingHorizontal: 16},
  frame: {
    width: '90%',
    maxWidth: 640,
    height: 100,
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 8,
    borderColor: colors.white,
  },
  foot: {alignItems: 'center', gap: 12, maxWidth: '90%'},
  text: {
    padding: 12,
    borderRadius: 8,
    overflow: 'hidden',
    color: colors.white,
    backgroundColor: SHADE,
    fontSize: 18,
    textAlign: 'center',
  },
  refused: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 24},
})
