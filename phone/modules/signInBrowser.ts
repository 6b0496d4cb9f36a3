import type {Device} from '../device'

/** The id of the user who signs in. */
const MARCUS = '101'

/** Fakes the browser that shows the sign-in page. Marcus signs in at once. */
export function signInBrowser({kind, setInFront, tell}: Device) {
  async function signIn(address: string) {
    const page = new URL(address)
    page.searchParams.set('person', MARCUS)
    const {headers} = await fetch(page, {redirect: 'manual'})
    return headers.get('location')
  }
  /** On Android, the browser covers the app, and then opens a link that returns to the app with the answer. */
  async function signInBefore(address: string) {
    setInFront(false)
    tell('url', {url: await signIn(address)})
    setInFront(true)
  }

  if (kind === 'ios')
    return {openAuthSessionAsync: async (address: string) => ({type: 'success', url: await signIn(address)})}
  return {
    async openBrowserAsync(address: string) {
      setTimeout(() => void signInBefore(address))
      return {type: 'opened'}
    },
    dismissBrowser() {},
  }
}
