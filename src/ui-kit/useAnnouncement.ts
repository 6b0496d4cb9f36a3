import {useEffect} from 'react'

import {announce} from '@/platform/announce'

/** Makes screen readers say a text when it appears. The text must also be shown in a live region. */
export function useAnnouncement(text?: string | false | null) {
  useEffect(() => {
    if (text) announce(text)
  }, [text])
}
