/* eslint-disable @typescript-eslint/no-require-imports -- the bundler turns a font into its address */

// Android has this font, iOS gets it with the build; a browser fetches each weight when a text first needs it. The
// files for browsers hold the letters of Europe's west and centre. To make one anew, in src/resources/fonts:
// npx -p @web-alchemy/fonttools pyftsubset Roboto-Bold.ttf --flavor=woff2 --output-file=Roboto-Bold.woff2 \
//   --unicodes=U+20-17F,U+2000-206F,U+20A0-20BF,U+2122,U+2190-2193,U+2212
const files = {
  400: require('@/resources/fonts/Roboto-Regular.woff2'),
  500: require('@/resources/fonts/Roboto-Medium.woff2'),
  700: require('@/resources/fonts/Roboto-Bold.woff2'),
}
// The type that comes with the compiler lacks what makes it a set.
const fonts = document.fonts as unknown as Set<FontFace>
for (const [weight, url] of Object.entries(files))
  fonts.add(new FontFace('Roboto', `url(${url})`, {weight, display: 'swap'}))

/** What is drawn before the font has come would else be a serif one. */
export const FONT_FAMILY = 'Roboto, system-ui, "Helvetica Neue", Arial, sans-serif'
