import {type RefObject, useRef} from 'react'
import type {ScrollView, View} from 'react-native'

/** How long a page may need until all its cards are drawn and filled. */
const SETTLES_IN_MS = 3000

type Card = RefObject<View | null>

/**
 * Scrolls a page to one of its cards. The card may not be drawn yet, and the cards above it grow while they load. So
 * the page scrolls to it again, until all cards are filled or the user scrolls.
 */
export function useCardInView() {
  const scrollView = useRef<ScrollView>(null)
  const content = useRef<View>(null)
  const sought = useRef<{card: Card; until: number}>(undefined)

  const follow = () => {
    if (!sought.current || !content.current || Date.now() > sought.current.until) return
    const {card} = sought.current
    card.current?.measureLayout(content.current, (_, y) => scrollView.current?.scrollTo({y}))
  }
  return {
    content,
    showCard(card: Card) {
      sought.current = {card, until: Date.now() + SETTLES_IN_MS}
      follow()
    },
    scrollProps: {
      ref: scrollView,
      onContentSizeChange: follow,
      onScrollBeginDrag() {
        sought.current = undefined
      },
    },
  }
}
