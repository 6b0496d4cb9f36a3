import {Text, TextInput} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {FormScrollView} from '@/platform/FormScrollView'
import {COLUMN, PADDED_COLUMN} from '@/ui-kit/column'

export const StyledScrollView = styled(FormScrollView).attrs(({theme}) => ({
  contentContainerStyle: {...COLUMN, gap: theme.spacing.md, padding: theme.spacing.md},
}))`
  flex: 1;
`

export const StyledTextCentered = styled(Text)`
  text-align: center;
`

// The home button floats over the screen: 60 wide and high, 20 from the left and 40 from the bottom.
export const StyledViewFooter = styled.View`
  gap: ${({theme}) => theme.spacing.sm}px;
  padding: ${({theme}) => theme.spacing.md}px;
  padding-bottom: 40px;
  border-top-width: 1px;
  border-top-color: ${({theme}) => theme.colors.outlineVariant};
`

export const StyledTextDisclaimer = styled(Text)`
  align-self: center;
  width: 100%;
  max-width: ${PADDED_COLUMN.maxWidth}px;
  color: ${({theme}) => theme.colors.onSurfaceVariant};
`

export const StyledTextInputFullWidth = styled(TextInput).attrs({
  mode: 'outlined',
  multiline: true,
  numberOfLines: 5,
  autoCapitalize: 'none',
})`
  align-self: stretch;
  min-height: 130px;
  background-color: ${({theme}) => theme.colors.surface};
`
