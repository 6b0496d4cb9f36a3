import {act, render} from '@testing-library/react-native'
import {Alert} from 'react-native'
import {Provider} from 'react-redux'

import type {AuthUser} from '@/api-types/people'
import {navRef} from '@/components/navRef'
import {setKernelAuthentication, signedIn} from '@/identity/kernelAuthentication'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {dialogs} from '@/platform/dialogs'
import {push} from '@/platform/push'
import root, {resetAppState} from '@/store'
import {authSetUser} from '@/store/auth'

import {openNotification} from './openNotification'
import {PushNotificationsService} from './PushNotificationsService'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))
jest.mock('@/platform/push', () => ({
  push: {
    setLogLevel: jest.fn(),
    setAppId: jest.fn(),
    askPermission: jest.fn().mockResolvedValue(false),
    setOpenedHandler: jest.fn(),
    setForegroundHandler: jest.fn(),
    getSubscriptionId: jest.fn().mockResolvedValue('device-1'),
    setExternalUserId: jest.fn(),
  },
}))

describe('a pressed notification', () => {
  const dispatch = jest.spyOn(navRef, 'dispatch').mockImplementation()
  beforeEach(() => {
    dispatch.mockClear()
    jest.spyOn(navRef, 'getRootState').mockReturnValue({key: 'root'} as never)
    jest.spyOn(navRef, 'getCurrentRoute').mockReturnValue(undefined)
    root.store.dispatch(resetAppState())
    jest.spyOn(navRef, 'isReady').mockReturnValue(true)
    jest.spyOn(KernelAuthentication, 'isUserAuthenticated').mockReturnValue(true)
  })

  it.each([
    [
      {action: 'view-rental', rental_id: 42},
      'RentalsStack',
      {screen: 'RentalDetails', params: {rentalId: '42'}},
    ],
    [
      {routeName: 'InspectionComplete', routeParams: {workOrderId: 7, failedItems: [{id: 1}]}},
      'WorkOrderDetailsStack',
      {screen: 'InspectionComplete', params: {workOrderId: 7}},
    ],
  ])('%j opens its screen and passes on only the id', async (additionalData, name, params) => {
    await openNotification({additionalData})
    expect(dispatch.mock.lastCall).toEqual([{type: 'NAVIGATE', payload: {name, params}, target: 'root'}])
  })

  it('does not open its screen again if that screen is already open', async () => {
    const shown = {key: '', name: 'RentalDetails', params: {rentalId: 42}}
    jest.mocked(navRef.getCurrentRoute).mockReturnValue(shown)
    await openNotification({additionalData: {action: 'view-rental', rental_id: '42'}})
    expect(dispatch).not.toHaveBeenCalled()
  })

  it('shows the work order number if this version of the app does not have its screen', async () => {
    await openNotification({additionalData: {routeName: 'FutureScreen', routeParams: {workOrderId: 84261}}})
    expect(dispatch).not.toHaveBeenCalled()
    expect(root.store.getState().toast.message.text).toContain('work order 84261')
  })

  it.each([
    undefined,
    'view-rental',
    {},
    {action: 'view-rental'},
    {action: 'view-rental', rental_id: '42/../7'},
    {action: 'view-rental', rental_id: {toString: null}},
    {routeName: 'Login'},
    {routeName: {toString: null}},
    {routeName: 'InspectionComplete'},
    {routeName: 'InspectionComplete', routeParams: {workOrderId: '7?x'}},
    {routeName: 'InspectionComplete', routeParams: {workOrderId: {toString: null}}},
  ])('%j opens no screen and shows no error', async additionalData => {
    await openNotification({additionalData})
    expect(dispatch).not.toHaveBeenCalled()
    expect(root.store.getState().toast.isVisible).toBe(false)
  })

  it('cancels an open question, and opens its screen after the question has closed', async () => {
    const alert = jest.spyOn(Alert, 'alert').mockImplementation()
    const answer = dialogs.ask('Discard?', '', [{text: 'Discard'}, {text: 'Stay', style: 'cancel'}])
    const opened = openNotification({additionalData: {action: 'view-rental', rental_id: 42}})
    expect(await answer).toBe(1)
    expect(dispatch).not.toHaveBeenCalled()

    const [discard] = alert.mock.lastCall![2]!
    discard.onPress!()
    await opened
    expect(dispatch).toHaveBeenCalled()
  })

  it('opens no screen while nobody is signed in', async () => {
    jest.spyOn(KernelAuthentication, 'isUserAuthenticated').mockReturnValue(false)
    await openNotification({additionalData: {action: 'view-rental', rental_id: 42}})
    expect(dispatch).not.toHaveBeenCalled()
  })
})

describe('a device for push notifications', () => {
  const ada = {
    user_id: 7,
    first_name: 'Ada',
    last_name: 'L',
    company_id: 3,
    email_address: '',
    company: {company_id: 3, name: ''},
  }
  const fetch = jest.fn()
  const settled = () => act(() => new Promise(resolve => setTimeout(resolve)))

  function showDashboardTo(user: AuthUser) {
    root.store.dispatch(resetAppState())
    root.store.dispatch(authSetUser(user))
    setKernelAuthentication(signedIn('token', user))
    render(
      <Provider store={root.store}>
        <PushNotificationsService />
      </Provider>,
    )
  }

  beforeEach(() => {
    jest.mocked(push.setExternalUserId).mockClear()
    fetch.mockReset().mockImplementation(async () => new Response(null, {status: 204}))
    globalThis.fetch = fetch
  })

  it.each([
    ['is registered for a user', {}, ['7'], 1],
    ['is not saved on the server again if it is known there', {ambrel_device_push_id: 'device-1'}, ['7'], 0],
    ['is not saved on the server for a read-only user', {read_only: true}, ['7'], 0],
    ['is not registered in a mimicry session', {_spoofed: true}, undefined, 0],
  ])('%s', async (_, fields, externalId, updates) => {
    showDashboardTo({...ada, ...fields})
    await settled()

    expect(jest.mocked(push.setExternalUserId).mock.lastCall).toEqual(externalId)
    expect(fetch).toHaveBeenCalledTimes(updates)
    if (updates) expect(root.store.getState().auth.user.ambrel_device_push_id).toBe('device-1')
  })

  it('causes no error message if the server cannot save it', async () => {
    fetch.mockImplementation(async () => new Response('{"message":"Out of order"}', {status: 500}))
    showDashboardTo(ada)
    await settled()

    expect(fetch).toHaveBeenCalledTimes(1)
    expect(root.store.getState().toast.isVisible).toBe(false)
    expect(root.store.getState().auth.user.ambrel_device_push_id).toBeUndefined()
  })

  it('is not registered if another user has signed in meanwhile', async () => {
    let answer = (_id: string) => {}
    jest.mocked(push.getSubscriptionId).mockReturnValueOnce(new Promise(resolve => (answer = resolve)))
    showDashboardTo(ada)
    const ben = {...ada, user_id: 8}
    await act(async () => {
      root.store.dispatch(authSetUser(ben))
      setKernelAuthentication(signedIn('token', ben))
      answer('device-1')
    })
    await settled()

    expect(push.setExternalUserId).not.toHaveBeenCalled()
    expect(fetch).not.toHaveBeenCalled()
  })
})
