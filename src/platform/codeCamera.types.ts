import type {ComponentType} from 'react'

export type CodeCameraProps = {
  isTorchOn: boolean
  /** Called again and again while a barcode is in view. */
  onBarcodes: (values: string[]) => void
  /** Called with the printed text in view, in pieces. Some devices can't read text. */
  onTexts: (texts: string[]) => void
  /** Called with whether the app may use the camera, as soon as that is known. */
  onAccess: (isGranted: boolean) => void
}

/** Shows the back camera's picture and reads codes and texts in it. Asks for the permission and fills its parent. */
export type CodeCamera = ComponentType<CodeCameraProps>
