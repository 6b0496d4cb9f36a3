import 'react-native-gesture-handler/jestSetup'

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
)

// Each brings hundreds of modules with it, to move what no unit test looks at.
jest.mock('@/components/ImageViewer', () => ({ImageViewer: () => null}))
jest.mock('@/ui-kit/Skeleton', () => ({Skeleton: () => null}))
