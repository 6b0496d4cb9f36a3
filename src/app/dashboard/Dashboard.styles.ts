import {Button, List, Surface, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {lightTheme} from '@/ui-kit/theme/themes'

export const StyledImageBackground = styled.ImageBackground.attrs({imageStyle: {opacity: 0.7}})`
  width: 100%;
  height: 100%;
  background-color: ${({theme}) => theme.colors.background};
`
export const StyledScrollView = styled.ScrollView.attrs(({theme}) => ({
  contentContainerStyle: {gap: theme.spacing.md, padding: theme.spacing.md},
}))`
  align-self: center;
  width: 100%;
  max-width: 720px;
`
export const StyledListItemSurface = styled(Surface)`
  border-radius: ${({theme}) => theme.spacing.sm}px;
`
export const StyledListItem = styled(List.Item).attrs(({theme}) => ({
  accessibilityRole: 'button',
  titleStyle: theme.fonts.titleLarge,
}))`
  min-height: 72px;
  justify-content: center;
  padding-right: ${({theme}) => theme.spacing.md}px;
`
export const StyledSuggestAnImprovementButton = styled(Button).attrs({contentStyle: {minHeight: 48}})``

export const StyledSnackbarText = styled(Text)`
  color: ${lightTheme.colors.surfaceVariant};
`
