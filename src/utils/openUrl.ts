import {links} from '@/platform/links'
import {logError} from '@/platform/logError'

/** Opens an address in the app that fits it. Runs in the background. Logs a failure, but does not tell the user. */
export function openUrl(url: string) {
  const report = () => logError(`Unable to open URL: ${url}`)
  links
    .canOpenUrl(url)
    .then(canOpen => (canOpen ? links.openUrl(url) : report()))
    .catch(report)
}
