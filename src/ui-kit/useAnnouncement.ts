import {useEffect} from 'react'

import {announce} from '@/platform/announce'

/** Says a text when it comes up, beside the live region that shows it. */
export function useAnnouncement(text?: string | false | null) {
  useEffect(() => {
    if (text) announce(text)
  }, [text])
}
