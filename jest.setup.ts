import 'react-native-gesture-handler/jestSetup'

// Not from the package itself: it would load React Native for each test of a plain function.
import {configure} from '@testing-library/react-native/build/config'

// `waitFor` gives up after a second otherwise, which a busy machine may need for a single drawing.
configure({asyncUtilTimeout: 10_000})

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
)

// Each brings hundreds of modules with it, to move what no unit test looks at.
jest.mock('@/components/ImageViewer', () => ({ImageViewer: () => null}))
jest.mock('@/ui-kit/Skeleton', () => ({Skeleton: () => null}))
