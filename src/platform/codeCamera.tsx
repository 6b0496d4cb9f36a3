import {type BarcodeType, CameraView, useCameraPermissions} from 'expo-camera'
import {File} from 'expo-file-system'
import {ImageManipulator, SaveFormat} from 'expo-image-manipulator'
import {extractTextFromImage} from 'expo-text-extractor'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {Dimensions, Platform, StyleSheet, useWindowDimensions} from 'react-native'

import type {CodeCameraProps, CodeCamera as CodeCameraType} from './codeCamera.types'
import {poll} from './poll'
import {useAppStateChange} from './useAppStateChange'

/** The kinds of barcodes that can contain more than digits. */
const BARCODES: BarcodeType[] = ['code39', 'code93', 'code128', 'datamatrix', 'pdf417', 'qr', 'aztec']

const READS_TEXT_EVERY_MS = 1000
const WIDTH = 1280

async function readTexts(camera: CameraView) {
  // Without `skipProcessing`, Android turns the photo in full size. A cheap phone needs seconds for that.
  const {uri} = await camera.takePictureAsync({shutterSound: false, skipProcessing: true, quality: 0.7})
  const files = [uri]
  try {
    // Phones store a photo sideways and add a note about its rotation. The text recognition of an iPhone ignores that
    // note, so turn the photo first.
    const upright = await ImageManipulator.manipulate(uri).resize({width: WIDTH}).renderAsync()
    const picture = await upright.saveAsync({format: SaveFormat.JPEG})
    files.push(picture.uri)
    return await extractTextFromImage(picture.uri)
  } finally {
    files.forEach(file => new File(file).delete())
  }
}

/** An iPad pauses the camera while it shows other apps beside this one. */
function useHasWholeScreen() {
  const {width, height} = useWindowDimensions()
  const screen = Dimensions.get('screen')
  return Platform.OS !== 'ios' || width * height >= screen.width * screen.height
}

function OpenCamera({isTorchOn, onBarcodes, onTexts}: Omit<CodeCameraProps, 'onAccess'>) {
  const camera = useRef<CameraView>(null)
  const [isOpen, setIsOpen] = useState(false)
  // If a picture is requested before Android's camera has opened, it never arrives. An iPhone ends the app if it takes
  // a picture while the camera is paused.
  const isReady = useHasWholeScreen() && isOpen
  const tellTexts = useEffectEvent(onTexts)

  useEffect(() => {
    if (!isReady) return
    const read = async () => (camera.current ? readTexts(camera.current) : [])
    return poll(read, found => tellTexts(found), READS_TEXT_EVERY_MS)
  }, [isReady])

  return (
    <CameraView
      ref={camera}
      style={StyleSheet.absoluteFill}
      facing="back"
      animateShutter={false}
      // The light of an iPhone goes out when its camera starts.
      enableTorch={isTorchOn && isOpen}
      // Many users have locked the rotation of their iPhone. Its pictures are then upright only with this prop.
      responsiveOrientationWhenOrientationLocked
      onCameraReady={() => setIsOpen(true)}
      barcodeScannerSettings={{barcodeTypes: BARCODES}}
      onBarcodeScanned={({data}) => onBarcodes([data])}
    />
  )
}

export const CodeCamera: CodeCameraType = ({onAccess, ...props}) => {
  const [permission] = useCameraPermissions({request: true})
  const isGranted = permission?.granted
  const tellAccess = useEffectEvent(onAccess)
  useEffect(() => {
    if (isGranted !== undefined) tellAccess(isGranted)
  }, [isGranted])

  // The camera is paused while the app is not in front, and an iPhone doesn't tell when it runs again. So open it anew.
  const isInFront = useAppStateChange() === 'active'
  return isGranted && isInFront ? <OpenCamera {...props} /> : null
}
