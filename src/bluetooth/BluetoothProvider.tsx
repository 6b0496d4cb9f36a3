import {createContext, type PropsWithChildren, useContext, useEffect, useReducer, useState} from 'react'

import {useLocation} from '@/components/location/LocationContext'
import {bluetooth} from '@/platform/bluetooth'

import {type BluetoothService, createBluetoothService, PROBLEMS} from './createBluetoothService'
import {sendTrackerBleAdvertisement} from './sendTrackerBleAdvertisement'

const bluetoothService = createBluetoothService(bluetooth, sendTrackerBleAdvertisement)

type BluetoothContextValue = {
  bluetoothService?: BluetoothService
  /** Why the phone can't hear tags, or doesn't know its own position. */
  errorMessage?: string | null
  /** Asks for the permission to use Bluetooth again. Only set if it was refused: the user may have allowed it since. */
  askAgain?: () => void
}

const BluetoothContext = createContext<BluetoothContextValue>({})

export const useBluetoothContext = () => useContext(BluetoothContext)

/** Listens for tracker tags while a user is signed in, and reports them to the platform in the user's name. */
export function BluetoothProvider({children}: PropsWithChildren) {
  const {location, errorMessage} = useLocation()
  const [problem, setProblem] = useState<string>()
  const [timesAsked, askAgain] = useReducer(times => times + 1, 1)

  useEffect(() => {
    if (location?.coords.latitude && location.coords.longitude) bluetoothService.setCurrentLocation(location)
  }, [location])

  useEffect(() => {
    let isOver = false
    void bluetooth.requestPermission().then(isPermitted => {
      if (isOver) return
      if (isPermitted) bluetoothService.startScanning(setProblem)
      else setProblem(PROBLEMS.Unauthorized)
    })
    return () => {
      isOver = true
      bluetoothService.stopScanning()
    }
  }, [timesAsked])

  return (
    <BluetoothContext
      value={{
        bluetoothService,
        errorMessage: problem ?? errorMessage, // without Bluetooth, a missing position doesn't matter
        askAgain: problem === PROBLEMS.Unauthorized ? askAgain : undefined,
      }}
    >
      {children}
    </BluetoothContext>
  )
}
