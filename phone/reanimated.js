export {createJSReanimatedModule} from 'react-native-reanimated/src/ReanimatedModule/js-reanimated/JSReanimated'

/** Without its native part, the animation library would set styles only, and no other properties. */
export function _updatePropsJS(updates, view) {
  const animated = view?.getAnimatableRef?.() ?? view
  animated?.setNativeProps({...updates, style: updates})
}
