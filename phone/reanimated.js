export {createJSReanimatedModule} from 'react-native-reanimated/src/ReanimatedModule/js-reanimated/JSReanimated'

/** Replaces a function of the animation library that, without its native code, sets only styles and no other props. */
export function _updatePropsJS(updates, view) {
  const animated = view?.getAnimatableRef?.() ?? view
  animated?.setNativeProps({...updates, style: updates})
}
