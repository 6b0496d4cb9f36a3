import {createElement} from 'react'

/** Draws text at the size that its style names, whatever font size the phone is set to. */
export function fixedSize(Component) {
  const FixedSize = props =>
    createElement(Component, {...props, allowFontScaling: props.allowFontScaling ?? false})
  // TextInput carries functions of its own.
  return Object.assign(FixedSize, Component)
}
