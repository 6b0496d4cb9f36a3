import {useEffect, useState} from 'react'
import {Image, type StyleProp, Text, type TextStyle} from 'react-native'

type Props = {
  uri: string
  /** Shown until the picture is loaded, or instead of it if it can't be loaded. */
  text: string
  textStyle: StyleProp<TextStyle>
}

/** Only pictures from the web are loaded: a text must not read files on this device. */
const IS_PUBLIC = /^https?:/i

/** Shows a picture in its original width, or narrower if the page is narrower. */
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
