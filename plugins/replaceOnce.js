/** Changes Expo's native template. A change in the template itself must not go by unseen. */
module.exports = function replaceOnce(source, before, after) {
  if (!source.includes(before)) throw new Error(`The native template has no ${before} any more`)
  return source.replace(before, after)
}
