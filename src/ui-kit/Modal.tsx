import {type PropsWithChildren, type ReactElement, useEffect} from 'react'
import {Keyboard, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'

import {Button, type ButtonProps} from './Button'
import {borders} from './colors'
import {COLUMN} from './column'
import {Header} from './Header'
import {useInsets} from './insets'
import {LoadingIndicator} from './LoadingIndicator'
import {LayeredModal, type LayeredModalProps, MovingCover} from './modals/LayeredModal'
import {normalizeText} from './normalizeText'
import {useSurface} from './surface'

const BORDER_RADIUS = borders.largeRadius

type HeaderProps = {
  title?: string
  /** Called when the user presses the close icon or the system's back button. The caller must then hide the modal. */
  close?: () => void
  /** Shown instead of the title and the close icon. */
  headerComponent?: ReactElement
  fullScreen?: boolean
  roundedEdges?: boolean
}

export type ModalProps = PropsWithChildren<
  HeaderProps & {
    isVisible?: boolean
    /** Covers the content while the form is being saved. */
    showLoadingSpinner?: boolean
    modalStyle?: StyleProp<ViewStyle>
    contentStyle?: StyleProp<ViewStyle>
  }
> &
  Omit<LayeredModalProps, 'isVisible' | 'style'>

/** The app's standard modal: a panel with a title bar. It fills the screen unless `fullScreen` is false. */
export function Modal({
  isVisible = false,
  title,
  close,
  headerComponent,
  fullScreen = true,
  roundedEdges = true,
  showLoadingSpinner = false,
  modalStyle,
  contentStyle,
  children,
  ...modalProps
}: ModalProps) {
  const {primaryBackground} = useSurface()
  const {bottom} = useInsets()
  useEffect(() => {
    if (showLoadingSpinner) Keyboard.dismiss() // text typed from now on would be lost
  }, [showLoadingSpinner])
  return (
    <LayeredModal
      isVisible={isVisible}
      onBack={close}
      accessibilityLabel={title}
      {...modalProps}
      style={[styles.frame, !fullScreen && styles.inset, roundedEdges && styles.rounded, modalStyle]}
    >
      <View
        style={[
          styles.panel,
          {backgroundColor: primaryBackground, paddingBottom: Math.max(20, bottom)},
          fullScreen && styles.filling,
          roundedEdges && styles.rounded,
          contentStyle,
        ]}
      >
        <LoadingIndicator isVisible={showLoadingSpinner} style={!close && styles.aboveHeader} />
        <ModalHeader
          close={close}
          headerComponent={headerComponent}
          fullScreen={fullScreen}
          roundedEdges={roundedEdges}
          title={title}
        />
        <View style={[COLUMN, fullScreen && styles.filling]}>{children}</View>
        <MovingCover />
      </View>
    </LayeredModal>
  )
}

function ModalHeader({close, headerComponent, fullScreen, roundedEdges, title}: HeaderProps) {
  const {title: ink} = useSurface()
  if (headerComponent) return headerComponent
  const radius = roundedEdges ? BORDER_RADIUS : 0
  const corners = {borderTopLeftRadius: radius, borderTopRightRadius: radius}
  return (
    <Header
      title={title}
      titleNumberOfLines={2}
      titleStyle={styles.title}
      rightActionIconName="times"
      rightActionIconColor={ink}
      rightActionIconStyle={styles.closeIcon}
      rightActionOnPress={close}
      containerStyle={[styles.headerRow, corners]}
      wrapperStyle={[roundedEdges && corners, !fullScreen && styles.belowStatusBar, styles.aboveSpinner]}
    />
  )
}

/** The main button of a modal. */
function ActionButton(props: ButtonProps) {
  return (
    <Button buttonType="primary" containerStyle={styles.action} textStyle={styles.actionText} {...props} />
  )
}

Modal.ActionButton = ActionButton

const styles = StyleSheet.create({
  frame: {justifyContent: 'center'},
  inset: {padding: '5%'},
  rounded: {borderRadius: BORDER_RADIUS},
  panel: {overflow: 'hidden'},
  filling: {flex: 1},
  headerRow: {paddingLeft: 0, paddingRight: 0, paddingTop: 0, paddingHorizontal: 0},
  belowStatusBar: {paddingTop: 0},
  // So that the user can press the close icon. The header always has this place: whenever the order of views changes,
  // phones take the whole form off the window and put it back, and Android's maps start anew.
  aboveSpinner: {zIndex: 1000},
  aboveHeader: {zIndex: 1001}, // for a spinner over a form that can't be closed now
  title: {flex: 4}, // the single icon beside it needs little room
  closeIcon: {marginRight: 15},
  action: {alignItems: 'center', margin: 15, marginBottom: 0},
  actionText: {
    fontSize: normalizeText(18),
    lineHeight: normalizeText(22),
    fontWeight: '600',
    paddingVertical: 5,
  },
})
