import {NavigationContext} from '@react-navigation/native'
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {type ContextType, useState} from 'react'
import {AccessibilityInfo, BackHandler, Text} from 'react-native'

import {Touchable} from '../Touchable'
import {enterScreen} from './focus'
import {LayeredModal} from './LayeredModal'
import {ModalLayer} from './ModalLayer'

// Android calls the latest listener first. The first listener that returns true gets the press alone.
type Listener = Parameters<typeof BackHandler.addEventListener>[1]
const listeners: Listener[] = []
const pressBack = () =>
  act(() => void listeners.toReversed().find(listener => listener({} as Parameters<Listener>[0])))
jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_event, listener) => {
  listeners.push(listener)
  return {remove: () => void listeners.splice(listeners.indexOf(listener), 1)}
})

const moments: string[] = []

function TwoModals() {
  const [open, setOpen] = useState(['outer', 'inner'])
  const modal = (name: string) => ({
    testID: name,
    isVisible: open.includes(name),
    onBack: () => setOpen(names => names.filter(other => other !== name)),
    onShow: () => moments.push(`${name} shown`),
    onHide: () => moments.push(`${name} hidden`),
  })
  return (
    <>
      <Text>screen</Text>
      <LayeredModal {...modal('outer')}>
        <Text>outer</Text>
        <LayeredModal {...modal('inner')}>
          <Text>inner</Text>
        </LayeredModal>
      </LayeredModal>
    </>
  )
}

const isHeard = (name: string) =>
  !screen.getByTestId(name, {includeHiddenElements: true}).props['aria-hidden']

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())
const settle = () => act(() => jest.advanceTimersByTime(1000))

it('closes only the top modal on the back button, and hides the others from screen readers', () => {
  render(
    <ModalLayer>
      <TwoModals />
    </ModalLayer>,
  )
  settle()
  expect([isHeard('outer'), isHeard('inner')]).toEqual([false, true])

  pressBack()
  settle()
  expect(screen.queryByText('inner', {includeHiddenElements: true})).toBeNull()
  expect(isHeard('outer')).toBe(true)

  pressBack()
  settle()
  screen.getByText('screen')
  expect(moments).toEqual(['outer shown', 'inner shown', 'inner hidden', 'outer hidden'])
})

it('hides open modals while another screen is shown, and shows them again afterwards', () => {
  let isFocused = true
  const watchers = new Set<() => void>()
  const addListener = (event: string, listener: () => void) => {
    if (event !== 'beforeRemove') watchers.add(listener)
    return () => watchers.delete(listener)
  }
  const show = (isShown: boolean) =>
    act(() => {
      isFocused = isShown
      watchers.forEach(listener => listener())
    })
  const navigation = {isFocused: () => isFocused, addListener} as unknown as ContextType<
    typeof NavigationContext
  >
  render(
    <ModalLayer>
      <NavigationContext value={navigation}>
        <TwoModals />
      </NavigationContext>
    </ModalLayer>,
  )
  settle()

  show(false)
  pressBack()
  settle()
  expect([isHeard('outer'), isHeard('inner')]).toEqual([false, false])

  show(true)
  expect([isHeard('outer'), isHeard('inner')]).toEqual([false, true])
  pressBack()
  settle()
  expect(screen.queryByText('inner', {includeHiddenElements: true})).toBeNull()
  expect(isHeard('outer')).toBe(true)
})

function Opener() {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <Touchable onPress={() => setIsOpen(true)}>
        <Text>open</Text>
      </Touchable>
      <Text onPress={() => setIsOpen(true)}>open otherwise</Text>
      <LayeredModal isVisible={isOpen} onBack={() => setIsOpen(false)} />
    </>
  )
}

it('returns the screen reader focus to the button that opened the modal', () => {
  const button = {isConnected: true}
  const lead = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent').mockReturnValue()
  render(
    <ModalLayer>
      <Opener />
    </ModalLayer>,
  )
  fireEvent.press(screen.getByText('open'), {currentTarget: button})
  settle()
  pressBack()
  settle()
  expect(lead).toHaveBeenLastCalledWith(button, 'focus')

  // The button has not opened the modal this time.
  fireEvent.press(screen.getByText('open otherwise'))
  settle()
  pressBack()
  settle()
  expect(lead).not.toHaveBeenLastCalledWith(button, 'focus')

  // A press in the modal has closed it and opened a new screen.
  fireEvent.press(screen.getByText('open'), {currentTarget: button})
  settle()
  pressBack()
  enterScreen()
  settle()
  expect(lead).not.toHaveBeenLastCalledWith(button, 'focus')

  // The button has gone, because what it was for is done.
  fireEvent.press(screen.getByText('open'), {currentTarget: button})
  settle()
  button.isConnected = false
  pressBack()
  settle()
  expect(lead).not.toHaveBeenLastCalledWith(button, 'focus')
})
