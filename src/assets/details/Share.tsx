import type {PropsWithChildren} from 'react'
import {View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {navRef} from '@/components/navRef'
import {shareSheet} from '@/platform/shareSheet'
import type {ShareAction, ShareContent, ShareOptions} from '@/platform/shareSheet.types'
import {Touchable} from '@/ui-kit/Touchable'

export type Shareable = ShareContent | string | number

type Sharing = {content: Shareable; options?: ShareOptions; screen?: string}

/** Opens the system's share sheet and reports what became of it. */
export async function share({content, options, screen = 'unknown'}: Sharing) {
  const shared = typeof content === 'object' ? content : {message: String(content)}
  const shareAction = await shareSheet.open(shared, options)
  const heapEvent = {
    text: shared.message ?? shared.url,
    screen,
    action: shareAction.action,
    activity_type: shareAction.activityType,
  }
  AnalyticsEventCatalog.events.global.press.share(heapEvent)
  return {heapEvent, shareAction}
}

type Props = PropsWithChildren<{
  /** Without it there is nothing to press. */
  content?: Shareable | null
  options?: ShareOptions
  pressTrigger?: 'onLongPress' | 'onPress'
  vibrateOnLongPress?: boolean
  /** Told how the sheet was closed. */
  onPress?: (result: ShareAction) => void
  onLongPress?: (result: ShareAction) => void
  /** What a screen reader says in place of the children, which may be lines with a voice of their own. */
  accessibilityLabel?: string
  testID?: string
}>

/** Lets the user share what its children show, by a long press unless told otherwise. */
export function Share({
  content,
  options,
  pressTrigger = 'onLongPress',
  vibrateOnLongPress = true,
  onPress,
  onLongPress,
  accessibilityLabel,
  children,
  testID,
}: Props) {
  const isLongPress = pressTrigger === 'onLongPress'
  async function open() {
    if (!content) return
    if (isLongPress && vibrateOnLongPress) shareSheet.tick()
    const {shareAction} = await share({content, options, screen: navRef.getCurrentRoute()?.name})
    ;(isLongPress ? onLongPress : onPress)?.(shareAction)
  }

  const press = () => void open().catch(isSeenByUser)
  return (
    <Touchable
      disabled={!content}
      {...{[pressTrigger]: press}}
      accessibilityLabel={accessibilityLabel}
      {...(isLongPress && {
        accessibilityHint: 'Hold to share',
        accessibilityActions: HOLD,
        onAccessibilityAction: press,
      })}
      testID={testID}
    >
      <View aria-hidden={Boolean(accessibilityLabel)}>{children}</View>
    </Touchable>
  )
}

/** Android's screen reader holds down only what says so. */
const HOLD = [{name: 'longpress', label: 'Share'}]

/** No sheet came up. */
const isSeenByUser = () => {}
