import type {PropsWithChildren} from 'react'
import {View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {navRef} from '@/components/navRef'
import {shareSheet} from '@/platform/shareSheet'
import type {ShareAction, ShareContent, ShareOptions} from '@/platform/shareSheet.types'
import {Touchable} from '@/ui-kit/Touchable'

export type Shareable = ShareContent | string | number

type Sharing = {content: Shareable; options?: ShareOptions; screen?: string}

/** Opens the system's share sheet and reports the outcome to analytics. Rejects if the sheet can't open. */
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
  /** What is shared. Without it, the children can't be pressed. */
  content?: Shareable | null
  options?: ShareOptions
  pressTrigger?: 'onLongPress' | 'onPress'
  vibrateOnLongPress?: boolean
  /** Called after a tap has opened the share sheet and the sheet has closed. */
  onPress?: (result: ShareAction) => void
  onLongPress?: (result: ShareAction) => void
  /** Screen readers say this text instead of the texts within the children. */
  accessibilityLabel?: string
  testID?: string
}>

/** Lets the user share `content` by a long press on the children, or by a tap if `pressTrigger` says so. */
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

/** Android's screen reader offers a long press only if it is declared as an action. */
const HOLD = [{name: 'longpress', label: 'Share'}]

/** Ignores the error, because the user sees that no share sheet has opened. */
const isSeenByUser = () => {}
