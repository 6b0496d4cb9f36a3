import type {PropsWithChildren} from 'react'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

const StyledViewNotice = styled.View`
  align-items: center;
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.lg}px;
`
const StyledTextNotice = styled(Text).attrs({variant: 'bodyLarge'})`
  max-width: 400px;
  text-align: center;
  color: ${({theme}) => theme.colors.onSurfaceVariant};
`

/** Says why a screen has nothing to show. Its children can offer what to do next. */
export const Notice = ({text, children}: PropsWithChildren<{text: string}>) => (
  <StyledViewNotice>
    <StyledTextNotice>{text}</StyledTextNotice>
    {children}
  </StyledViewNotice>
)
