/* eslint-disable @typescript-eslint/no-require-imports -- few look through this camera, and a second import() would make the login screen wait */
import {useEffect, useEffectEvent, useRef, useState} from 'react'

import {openCamera} from './cameraStream'
import type {CodeCamera as CodeCameraType} from './codeCamera.types'
import {keepReading} from './keepReading'

const READS_EVERY_MS = 300
/** The lines of a long code are thin. */
const FINE_PICTURE = {width: {ideal: 1920}, height: {ideal: 1080}}

type BarcodeReader = {detect: (video: HTMLVideoElement) => Promise<{rawValue: string}[]>}

/** Not every browser has a reader of its own. This one is the same in all of them. */
function createReader(): BarcodeReader {
  const {BarcodeDetector, prepareZXingModule} =
    require('barcode-detector/ponyfill') as typeof import('barcode-detector/ponyfill')
  const address: string = require('zxing-wasm/reader/zxing_reader.wasm')
  prepareZXingModule({overrides: {locateFile: () => address}})
  return new BarcodeDetector()
}

/** Looks through the camera until it is told to end. */
function useCamera(tellAccess: (isGranted: boolean) => void) {
  const [stream, setStream] = useState<MediaStream>()
  const tell = useEffectEvent(tellAccess)
  useEffect(() => {
    const opening = openCamera(FINE_PICTURE).catch(() => undefined)
    let isOver = false
    void opening.then(opened => {
      if (isOver) return
      setStream(opened)
      tell(opened !== undefined)
    })
    return () => {
      isOver = true
      void opening.then(opened => opened?.getTracks().forEach(track => track.stop()))
    }
  }, [])
  return stream
}

/** A browser reads barcodes, and no text. */
export const CodeCamera: CodeCameraType = ({isTorchOn, onBarcodes, onAccess}) => {
  const video = useRef<HTMLVideoElement>(null)
  const stream = useCamera(onAccess)
  const tellBarcodes = useEffectEvent(onBarcodes)

  useEffect(() => {
    if (!stream || !video.current) return
    const picture = video.current
    picture.srcObject = stream
    void picture.play().catch(() => {}) // it was taken away meanwhile

    const reader = createReader()
    const read = async () => (await reader.detect(picture)).map(({rawValue}) => rawValue)
    return keepReading(read, found => tellBarcodes(found), READS_EVERY_MS)
  }, [stream])

  useEffect(() => {
    const [track] = stream?.getVideoTracks() ?? []
    // A laptop has no light to switch on.
    track?.applyConstraints({advanced: [{torch: isTorchOn} as MediaTrackConstraintSet]}).catch(() => {})
  }, [stream, isTorchOn])

  return <video ref={video} muted playsInline style={STYLE} />
}

const STYLE = {position: 'absolute', width: '100%', height: '100%', objectFit: 'cover'} as const
