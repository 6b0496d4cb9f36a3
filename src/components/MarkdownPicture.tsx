import {useEffect, useState} from 'react'
import {Image, type StyleProp, Text, type TextStyle} from 'react-native'

type Props = {
  uri: string
  /** Stands in place of the picture until it has come, and for good when it can't be had. */
  text: string
  textStyle: StyleProp<TextStyle>
}

/** A text must not reach into the device. */
const IS_PUBLIC = /^https?:/i

/** As wide as it was made, if the page is. */
export function MarkdownPicture({uri, text, textStyle}: Props) {
  const [size, setSize] = useState<{width: number; height: number}>()
  useEffect(() => {
    if (!IS_PUBLIC.test(uri)) return
    Image.getSize(
      uri,
      (width, height) => setSize({width, height}),
      () => {}, // the text stays
    )
  }, [uri])

  if (!size) return <Text style={textStyle}>{text}</Text>
  return (
    <Image
      source={{uri}}
      style={{width: size.width, maxWidth: '100%', aspectRatio: size.width / size.height}}
      onError={() => setSize(undefined)}
      accessible
      accessibilityRole="image"
      accessibilityLabel={text}
    />
  )
}
