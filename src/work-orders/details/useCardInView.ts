import {type RefObject, useRef} from 'react'
import type {ScrollView, View} from 'react-native'

/** How long a page may take to draw all of its cards and to fill them. */
const SETTLES_IN_MS = 3000

type Card = RefObject<View | null>

/**
 * Brings a card of a page into view. It may not be drawn yet, and the cards above it grow as they fill: the page follows
 * until it has settled, or its user scrolls.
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
