import type {ComponentType} from 'react'

export type CodeCameraProps = {
  isTorchOn: boolean
  /** Called again and again for as long as a barcode is in view. */
  onBarcodes: (values: string[]) => void
  /** The printed text in view, piece by piece. Not every device reads any. */
  onTexts: (texts: string[]) => void
  /** Told whether the camera may be used, once that is known. */
  onAccess: (isGranted: boolean) => void
}

/** The picture of the back camera, which reads what it sees. It asks for the permission itself, and fills its parent. */
export type CodeCamera = ComponentType<CodeCameraProps>
