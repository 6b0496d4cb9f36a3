/* eslint-disable @typescript-eslint/no-require-imports -- a second import() would slow down the login screen */
import {useEffect, useEffectEvent, useRef, useState} from 'react'

import {openCamera} from './cameraStream'
import type {CodeCamera as CodeCameraType} from './codeCamera.types'
import {poll} from './poll'

const READS_EVERY_MS = 300
/** A large picture, because the lines of a long barcode are thin. */
const FINE_PICTURE = {width: {ideal: 1920}, height: {ideal: 1080}}

type BarcodeReader = {detect: (video: HTMLVideoElement) => Promise<{rawValue: string}[]>}

/** Makes a barcode reader that works the same in all browsers. Some browsers have no reader of their own. */
function createReader(): BarcodeReader {
  const {BarcodeDetector, prepareZXingModule} =
    require('barcode-detector/ponyfill') as typeof import('barcode-detector/ponyfill')
  const address: string = require('zxing-wasm/reader/zxing_reader.wasm')
  prepareZXingModule({overrides: {locateFile: () => address}})
  return new BarcodeDetector()
}

/** Opens the camera until the component is removed. Returns its stream, or undefined as long as there is none. */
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

/** In a browser, the camera reads barcodes but no text. */
export const CodeCamera: CodeCameraType = ({isTorchOn, onBarcodes, onAccess}) => {
  const video = useRef<HTMLVideoElement>(null)
  const stream = useCamera(onAccess)
  const tellBarcodes = useEffectEvent(onBarcodes)

  useEffect(() => {
    if (!stream || !video.current) return
    const picture = video.current
    picture.srcObject = stream
    void picture.play().catch(() => {}) // the video has been removed in the meantime

    const reader = createReader()
    const read = async () => (await reader.detect(picture)).map(({rawValue}) => rawValue)
    return poll(read, found => tellBarcodes(found), READS_EVERY_MS)
  }, [stream])

  useEffect(() => {
    const [track] = stream?.getVideoTracks() ?? []
    // Ignore a failure, because a laptop has no light.
    track?.applyConstraints({advanced: [{torch: isTorchOn} as MediaTrackConstraintSet]}).catch(() => {})
  }, [stream, isTorchOn])

  return <video ref={video} muted playsInline style={STYLE} />
}

const STYLE = {position: 'absolute', width: '100%', height: '100%', objectFit: 'cover'} as const
