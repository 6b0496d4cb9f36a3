import {Text, TextInput} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {StyledCheckboxItem} from './StyledCheckboxItem'
import type {WorkOrderCompletion} from './workOrderCompletion'

const StyledTextDeclaration = styled(Text)`
  font-weight: bold;
`

type Props = {form: WorkOrderCompletion; change: (changes: Partial<WorkOrderCompletion>) => void}

/** Asks whether the defects that a driver has reported are corrected, and for the mechanic's signature. */
export const DVIRForm = ({form: {defectsCorrected, mechanicSignature}, change}: Props) => (
  <>
    <StyledCheckboxItem
      isSwitch
      label="Defects Corrected"
      status={defectsCorrected === true ? 'checked' : 'unchecked'}
      onPress={() => change({defectsCorrected: defectsCorrected !== true})}
      testID="defectsCorrected"
    />
    <StyledCheckboxItem
      isSwitch
      label="Defects Need Not Be Corrected"
      status={defectsCorrected === false ? 'checked' : 'unchecked'}
      onPress={() => change({defectsCorrected: defectsCorrected === false})}
      testID="defectsDoNotNeedCorrection"
    />
    <StyledTextDeclaration>
      I declare that this vehicle has been inspected in accordance with the applicable requirements.
    </StyledTextDeclaration>
    <TextInput
      mode="outlined"
      label="Mechanic's Signature"
      accessibilityLabel="Mechanic's Signature"
      value={mechanicSignature}
      onChangeText={text => change({mechanicSignature: text, signedOn: new Date().toISOString()})}
      autoCapitalize="none"
      autoCorrect={false}
    />
  </>
)
