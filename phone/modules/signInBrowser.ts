import type {Device} from '../device'

/** Whoever has the phone. */
const MARCUS = '101'

/** The browser with the sign-in page, on which Marcus presses his name. */
export function signInBrowser({kind, setInFront, tell}: Device) {
  async function signIn(address: string) {
    const page = new URL(address)
    page.searchParams.set('person', MARCUS)
    const {headers} = await fetch(page, {redirect: 'manual'})
    return headers.get('location')
  }
  /** Android shows it in front of the app, and hands the answer over as a link. */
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
