import {type PropsWithChildren, useState} from 'react'
import type {ImageURISource} from 'react-native'

import {Touchable} from '@/ui-kit/Touchable'

import {ImagePreview} from './ImagePreview'

type Props = PropsWithChildren<{source: ImageURISource; imagePreviewOnPress?: () => void}>

/** Shows a picture on the whole screen when its children are tapped. */
export function ImagePreviewWrapper({source, imagePreviewOnPress, children}: Props) {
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
      <ImagePreview source={source} visible={isShown} close={() => setIsShown(false)} />
    </>
  )
}
