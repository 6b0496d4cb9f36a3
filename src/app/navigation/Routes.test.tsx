import {render} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import {navRef} from '@/components/navRef'
import {logService} from '@/platform/logService'
import root from '@/store'

import Routes from './Routes'

jest.mock('./RootStack', () => ({RootStack: () => null}))
jest.mock('./UploadsSheet', () => ({UploadsSheet: () => null}))

it('stops tracking screens in the log service when the app is closed', () => {
  const stop = jest.spyOn(logService, 'stopTrackingViews')
  const {unmount} = render(
    <Provider store={root.store}>
      <Routes />
    </Provider>,
  )
  const container = navRef.current
  expect(container).not.toBeNull()
  unmount()
  expect(stop).toHaveBeenCalledWith(container)
})
