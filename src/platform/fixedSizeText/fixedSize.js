import {createElement} from 'react'

/** Makes a text component that keeps the font size of its style, even if the phone is set to a larger font. */
export function fixedSize(Component) {
  const FixedSize = props =>
    createElement(Component, {...props, allowFontScaling: props.allowFontScaling ?? false})
  // Copy the functions that are attached to `TextInput`, too.
  return Object.assign(FixedSize, Component)
}
