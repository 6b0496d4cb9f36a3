import {List} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {COLUMN} from '@/ui-kit/column'

export const StyledScrollView = styled.ScrollView.attrs({
  contentContainerStyle: {...COLUMN, paddingBottom: 120},
})`
  flex: 1;
`
export const StyledListItem = styled(List.Item)`
  padding-left: 0px;
`
export const CustomerSupportWrapper = styled.View`
  gap: ${({theme}) => theme.spacing.sm}px;
  padding: ${({theme}) => theme.spacing.md}px;
`
export const AppUpdateDetailsWrapper = styled.View`
  padding: ${({theme}) => theme.spacing.md}px;
`
