import {useEffect, useState} from 'react'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import ApiIdentifier from '@/app/login/ApiIdentifier'
import {device} from '@/platform/device'
import {updates} from '@/platform/updates'

const StyledViewVersion = styled.View`
  align-items: center;
  padding: ${({theme}) => theme.spacing.md}px;
`

/** Shows the app's name, its version and the label of the update that runs. */
export default function AppVersion() {
  const [updateLabel, setUpdateLabel] = useState('')
  useEffect(() => {
    updates.getMetadata('running').then(
      update => setUpdateLabel(update?.label ?? ''),
      () => {}, // the version alone is enough
    )
  }, [])

  if (!device.appVersion) return null
  return (
    <StyledViewVersion>
      <Text style={{fontWeight: '700'}}>Ambrel</Text>
      <Text>
        Version: {device.appVersion} {updateLabel}
      </Text>
      <ApiIdentifier />
    </StyledViewVersion>
  )
}
