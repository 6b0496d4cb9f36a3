import {useThemeManagerContext} from './ThemeManager'

export const useAppTheme = () => useThemeManagerContext().theme
