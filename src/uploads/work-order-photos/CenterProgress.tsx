import {type ComponentProps, useEffect, useState} from 'react'
import {Animated, Easing, Platform, Text} from 'react-native'

import type {FileStatus} from '@/store/photoUploads'
import {Icon} from '@/ui-kit/Icon'
import {useSurface} from '@/ui-kit/surface'

import type {WorkOrderUploadFile} from '../photoFiles'

type Props = {file: WorkOrderUploadFile; fill: number; status?: FileStatus}

/** Shows the status of a file inside its ring. */
export function CenterProgress({file, fill, status}: Props) {
  const colors = useSurface()
  switch (status) {
    case 'error':
      return <Icon name="times" color={colors.$color_primary_red} accessibilityLabel="Failed" />
    case 'finished':
      return <Icon name="check" color={colors.$color_primary_green} accessibilityLabel="Uploaded" />
    case 'pending':
      return <MovingIcon movement="fade" name="pause" type="light" color={colors.$color_gray_600} />
    case 'processing':
      return <MovingIcon movement="turn" name="spinner-third" size={30} color={colors.cvGray700} />
    case 'uploading':
      return <Text style={{color: colors.text, fontSize: 12}}>{Math.round(fill)}%</Text>
    default:
      return (
        <Icon name={file.type.includes('image') ? 'file-image' : 'file'} color={colors.$color_gray_200} />
      )
  }
}

const MOVEMENTS = {
  fade: {
    ms: 4000,
    style: (progress: Animated.Value) => ({
      opacity: progress.interpolate({inputRange: [0, 0.5, 1], outputRange: [0, 1, 0]}),
    }),
  },
  turn: {
    ms: 1000,
    style: (progress: Animated.Value) => ({
      transform: [{rotate: progress.interpolate({inputRange: [0, 1], outputRange: ['0deg', '360deg']})}],
    }),
  },
}

function MovingIcon({movement, ...icon}: ComponentProps<typeof Icon> & {movement: keyof typeof MOVEMENTS}) {
  const {ms, style} = MOVEMENTS[movement]
  const [progress] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const useNativeDriver = Platform.OS !== 'web'
    const round = Animated.timing(progress, {
      toValue: 1,
      duration: ms,
      easing: Easing.linear,
      useNativeDriver,
    })
    const loop = Animated.loop(round)
    loop.start()
    return () => loop.stop()
  }, [progress, ms])
  return (
    <Animated.View style={style(progress)}>
      <Icon {...icon} />
    </Animated.View>
  )
}
