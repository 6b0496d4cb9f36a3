import {StyledTextDisclaimer} from '@/components/formScreen.styles'

export const Disclaimer = () => (
  <StyledTextDisclaimer variant="bodySmall">
    Inspection is completed to manufacturer requirements including but not limited to all major equipment
    components, Wheels, Turntable, Lifting Cylinder and Scissor stack have been checked for wear and tear,
    correct torque, missing bolts, nuts, and locking pins.
  </StyledTextDisclaimer>
)
