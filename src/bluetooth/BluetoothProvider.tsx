import {createContext, type PropsWithChildren, useContext, useEffect, useReducer, useState} from 'react'

import {useLocation} from '@/components/location/LocationContext'
import {bluetooth} from '@/platform/bluetooth'

import {type BluetoothService, createBluetoothService, PROBLEMS} from './createBluetoothService'
import {sendTrackerBleAdvertisement} from './sendTrackerBleAdvertisement'

const bluetoothService = createBluetoothService(bluetooth, sendTrackerBleAdvertisement)

type BluetoothContextValue = {
  bluetoothService?: BluetoothService
  /** Why tags can't be heard, or not be placed on the map. */
  errorMessage?: string | null
  /** There while the user has refused: since then they may have changed their mind in the phone's settings. */
  askAgain?: () => void
}

const BluetoothContext = createContext<BluetoothContextValue>({})

export const useBluetoothContext = () => useContext(BluetoothContext)

/** Listens for tracker tags as long as somebody is signed in: what is heard goes to the platform in their name. */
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
        errorMessage: problem ?? errorMessage, // without Bluetooth, the position is of no use
        askAgain: problem === PROBLEMS.Unauthorized ? askAgain : undefined,
      }}
    >
      {children}
    </BluetoothContext>
  )
}
