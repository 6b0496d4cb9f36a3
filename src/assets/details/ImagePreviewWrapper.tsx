import {type PropsWithChildren, useState} from 'react'

import {ImageViewer} from '@/components/ImageViewer'
import {Touchable} from '@/ui-kit/Touchable'

type Props = PropsWithChildren<{uri: string; imagePreviewOnPress?: () => void}>

/** Shows a picture on the whole screen when its children are tapped. */
export function ImagePreviewWrapper({uri, imagePreviewOnPress, children}: Props) {
  const [isShown, setIsShown] = useState(false)
  const open = () => {
    setIsShown(true)
    imagePreviewOnPress?.()
  }
  return (
    <>
      <Touchable onPress={open} accessibilityLabel="Show photo">
        {children}
      </Touchable>
      <ImageViewer uris={[uri]} openIndex={isShown ? 0 : undefined} onClose={() => setIsShown(false)} />
    </>
  )
}
