import {styled} from 'styled-components/native'

export const AppUpdateAlert = styled.View`
  flex-direction: row;
  flex-wrap: wrap;
  align-items: center;
  justify-content: space-between;
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.md}px;
  border-radius: ${({theme}) => theme.spacing.sm}px;
  background-color: ${({theme}) => theme.colors.surfaceVariant};
`
export const UpdateDetails = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${({theme}) => theme.spacing.md}px;
`
export const PlaceHolderAppIcon = styled.View`
  width: 48px;
  height: 48px;
  align-items: center;
  justify-content: center;
  border: 1px solid ${({theme}) => theme.colors.primaryContainer};
  border-radius: ${({theme}) => theme.spacing.sm}px;
  background-color: white;
`
