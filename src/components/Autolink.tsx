import {Text, type TextProps} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {findLinks, type LinkMatcher, type TextLink} from '@/utils/findLinks'
import {createMapLink, openMap} from '@/utils/mapLinks'
import {openUrl} from '@/utils/openUrl'

import {LinkText} from './LinkText'
import {navRef} from './navRef'

type Matcher = LinkMatcher & {
  /** Runs instead of opening the address. */
  onPress?: (matchedText: string) => void
}

type Props = Omit<TextProps, 'children' | 'onPress' | 'onLongPress'> & {
  text?: string | null
  phone?: boolean
  email?: boolean
  matchers?: Matcher[]
  /** Called after a link was opened. */
  onPress?: (url: string, match: TextLink) => void
  onLongPress?: (url: string, match: TextLink) => void
}

export const addressMatcher: Matcher = {
  type: 'address',
  pattern:
    /\b\d{1,6} +.{2,25}\b(avenue|ave|court|ct|street|st|drive|dr|lane|ln|road|rd|blvd|plaza|parkway|pkwy)[.,]?(.{0,25} +\b\d{5}\b)?/gi,
  toUrl: address => createMapLink({address}),
  onPress: address => void openMap({address}),
}

const {press, longPress} = AnalyticsEventCatalog.events.global

/** Opens a link that was found in a text, and reports it to the analytics. */
function open({url, type}: TextLink, send: typeof press.autolink) {
  send({screen: navRef.getCurrentRoute()?.name, match_type: type, url})
  openUrl(url)
}

/** A text in which web, mail and street addresses and telephone numbers can be pressed. */
export function Autolink({text, phone, email, matchers = [], onPress, onLongPress, ...textProps}: Props) {
  const allMatchers = [addressMatcher, ...matchers]

  function pressLink(link: TextLink) {
    const own = allMatchers.find(({type}) => type === link.type)?.onPress
    if (own) return own(link.matchedText)
    open(link, press.autolink)
    onPress?.(link.url, link)
  }
  function holdLink(link: TextLink) {
    open(link, longPress.autolink)
    onLongPress?.(link.url, link)
  }

  return (
    <Text {...textProps}>
      {findLinks(text ?? '', {phone, email, matchers: allMatchers}).map((piece, index) =>
        typeof piece === 'string' ? (
          piece
        ) : (
          <LinkText
            key={index}
            url={piece.url}
            onPress={() => pressLink(piece)}
            onLongPress={() => holdLink(piece)}
          >
            {piece.label}
          </LinkText>
        ),
      )}
    </Text>
  )
}
