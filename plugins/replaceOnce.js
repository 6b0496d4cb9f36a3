/** Replaces a text in Expo's native template. Throws if the text is missing: then Expo has changed the template. */
module.exports = function replaceOnce(source, before, after) {
  if (!source.includes(before)) throw new Error(`The native template has no ${before} any more`)
  return source.replace(before, after)
}
