import {links} from '@/platform/links'
import {logError} from '@/platform/logError'

/** Opens the address in the application that fits it, and waits for nothing. */
export function openUrl(url: string) {
  const report = () => logError(`Unable to open URL: ${url}`)
  links
    .canOpenUrl(url)
    .then(canOpen => (canOpen ? links.openUrl(url) : report()))
    .catch(report)
}
