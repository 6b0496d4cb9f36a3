// Android has this font, iOS gets it with the build; a browser fetches each weight when a text first needs it.
const files = {
  400: require('@/resources/fonts/Roboto-Regular.ttf'),
  500: require('@/resources/fonts/Roboto-Medium.ttf'),
  700: require('@/resources/fonts/Roboto-Bold.ttf'),
}
// The type that comes with the compiler lacks what makes it a set.
const fonts = document.fonts as unknown as Set<FontFace>
for (const [weight, url] of Object.entries(files))
  fonts.add(new FontFace('Roboto', `url(${url})`, {weight, display: 'swap'}))

/** What is drawn before the font has come would else be a serif one. */
export const FONT_FAMILY = 'Roboto, system-ui, "Helvetica Neue", Arial, sans-serif'
