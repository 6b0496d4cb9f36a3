/* eslint-disable @typescript-eslint/no-require-imports -- the bundler turns a font into its address */

// Android has this font, and the iOS build contains it. A browser loads each weight when a text first needs it. The
// files for browsers contain the letters of Western and Central Europe. To make such a file, in src/resources/fonts:
// npx -p @web-alchemy/fonttools pyftsubset Roboto-Bold.ttf --flavor=woff2 --output-file=Roboto-Bold.woff2 \
//   --unicodes=U+20-17F,U+2000-206F,U+20A0-20BF,U+2122,U+2190-2193,U+2212
const files = {
  400: require('@/resources/fonts/Roboto-Regular.woff2'),
  500: require('@/resources/fonts/Roboto-Medium.woff2'),
  700: require('@/resources/fonts/Roboto-Bold.woff2'),
}
// TypeScript's type of `document.fonts` lacks the functions of a set, such as `add`.
const fonts = document.fonts as unknown as Set<FontFace>
for (const [weight, url] of Object.entries(files))
  fonts.add(new FontFace('Roboto', `url(${url})`, {weight, display: 'swap'}))

/** Until Roboto is loaded, the browser uses the next font of this list. Otherwise it would use a font with serifs. */
export const FONT_FAMILY = 'Roboto, system-ui, "Helvetica Neue", Arial, sans-serif'
