import {dialogs} from './dialogs'
import type {ShareSheet} from './shareSheet.types'

const CHOICES = [{text: 'Cancel', style: 'cancel'}, {text: 'Copy'}] as const

export const shareSheet: ShareSheet = {
  async open({message, url, title = 'Share'}) {
    const text = [message, url].filter(Boolean).join('\n')
    // Most browsers on computers have no share sheet.
    if (!navigator.share) {
      const isCopied = CHOICES[await dialogs.ask(title, text, [...CHOICES])]?.text === 'Copy'
      if (isCopied) await navigator.clipboard.writeText(text)
      return isCopied ? {action: 'sharedAction', activityType: 'copy'} : {action: 'dismissedAction'}
    }
    try {
      await navigator.share({title, text})
      return {action: 'sharedAction'}
    } catch (error) {
      if ((error as Error).name !== 'AbortError') throw error
      return {action: 'dismissedAction'}
    }
  },
  tick: () => void navigator.vibrate?.(10),
}
