import 'react-native-gesture-handler/jestSetup'

// Not imported from the package's main file: that one loads React Native, which tests of plain functions don't need.
import {configure} from '@testing-library/react-native/build/config'

// By default, `waitFor` gives up after one second. On a busy machine, a single render can take that long.
configure({asyncUtilTimeout: 10_000})

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
)

// Each of these components loads hundreds of modules for its animations, which no unit test checks.
jest.mock('@/components/ImageViewer', () => ({ImageViewer: () => null}))
jest.mock('@/ui-kit/Skeleton', () => ({Skeleton: () => null}))
