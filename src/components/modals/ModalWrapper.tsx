import type {PropsWithChildren, ReactElement} from 'react'
import {type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'

import {borders} from '@/ui-kit/colors'
import {COLUMN} from '@/ui-kit/column'
import {Icon, type IconName} from '@/ui-kit/Icon'
import {useInsets} from '@/ui-kit/insets'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {LayeredModal, type ModalAnimation, MovingCover} from '@/ui-kit/modals/LayeredModal'
import {normalizeText} from '@/ui-kit/normalizeText'
import {useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {ActionButton} from './ActionButton'
import {type SwipeDirection, useSwipe} from './useSwipe'

type Props = PropsWithChildren<{
  title: string
  isVisible?: boolean
  /** Called when the user presses the close icon or the system's back button. The caller must hide the modal. */
  close?: () => void
  closeIcon?: IconName
  closeIconColor?: string
  closeIconSize?: number | string
  headerRightComponent?: ReactElement
  animationIn?: ModalAnimation
  animationOut?: ModalAnimation
  onShow?: () => void
  onHide?: () => void
  showLoadingSpinner?: boolean
  onSwipe?: () => void
  swipeDirection?: SwipeDirection
  contentStyle?: StyleProp<ViewStyle>
  modalStyle?: StyleProp<ViewStyle>
  useNativeDriver?: boolean
  testID?: string
}>

/**
 * A full-screen modal with a title and a close icon, for pickers and forms. Toasts and the busy overlay appear above
 * all modals, so don't add them inside.
 */
export function ModalWrapper({
  title,
  isVisible = false,
  close,
  closeIcon = 'times',
  closeIconColor,
  closeIconSize = 30,
  headerRightComponent,
  showLoadingSpinner = false,
  onSwipe,
  swipeDirection,
  contentStyle,
  modalStyle,
  children,
  ...modalProps
}: Props) {
  const surface = useSurface()
  const {top, right, bottom, left} = useInsets()
  const swipe = useSwipe(swipeDirection, onSwipe)

  return (
    <LayeredModal
      {...modalProps}
      isVisible={isVisible}
      onBack={close}
      accessibilityLabel={title}
      style={[styles.modal, modalStyle]}
    >
      <View
        style={[
          {
            flex: 1,
            paddingTop: top,
            paddingRight: right,
            paddingBottom: Math.max(10, bottom),
            paddingLeft: left,
            backgroundColor: surface.primaryBackground,
          },
          contentStyle,
        ]}
        {...swipe}
      >
        <View style={[styles.header, {borderBottomColor: surface.border}]}>
          <View style={styles.side}>
            <Icon
              name={closeIcon}
              type="light"
              color={closeIconColor ?? surface.title}
              size={closeIconSize}
              onPress={close ?? doNothing}
              accessibilityLabel="Close"
            />
          </View>
          <Text
            style={[styles.title, {color: surface.title}]}
            accessibilityRole="header"
            numberOfLines={1}
            adjustsFontSizeToFit
            textBreakStrategy="highQuality"
          >
            {title}
          </Text>
          <View style={[styles.side, styles.rightSide]}>{headerRightComponent}</View>
        </View>
        <View style={styles.content}>{children}</View>
        <LoadingIndicator isVisible={showLoadingSpinner} />
        <MovingCover />
      </View>
    </LayeredModal>
  )
}

ModalWrapper.ActionButton = ActionButton

const doNothing = () => {}

const styles = StyleSheet.create({
  modal: {borderRadius: borders.largeRadius, overflow: 'hidden'},
  content: {...COLUMN, flex: 1},
  header: {
    zIndex: 1000, // above the spinner, so that the user can press the close icon
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 60,
    paddingHorizontal: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  // Both sides take the same share, so that the title stays in the middle.
  side: {flexGrow: 1, flexBasis: 0, minWidth: MIN_TOUCH_SIZE, alignItems: 'flex-start'},
  rightSide: {alignItems: 'flex-end'},
  title: {
    flexShrink: 1,
    fontSize: normalizeText(16),
    fontWeight: '600',
    textAlign: 'center',
  },
})
