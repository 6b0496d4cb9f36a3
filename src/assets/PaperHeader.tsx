import {type ComponentProps, type PropsWithChildren, useRef} from 'react'
import type {TextInput} from 'react-native'
import {Badge, Searchbar} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {ArrowLeftSLineIcon, CloseLineIcon, EqualizerLineIcon, type GlyphProps} from '@/ui-kit/icons/iconKit'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

/**
 * A header row of slots:
 *
 *     <PaperHeader>
 *       <PaperHeaderButton onPress={goBack} accessibilityLabel="Back"><PaperHeaderBackIcon /></PaperHeaderButton>
 *       <PaperHeaderCenter>…</PaperHeaderCenter>
 *       <PaperHeaderButton />                  balances the row
 *     </PaperHeader>
 */
export const PaperHeader = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
  padding: ${({theme}) => theme.spacing.sm}px;
`

export const PaperHeaderCenter = styled.View`
  flex: 1;
`

type ButtonProps = PropsWithChildren<{
  /** In percent of the row. */
  width?: number
  onPress?: () => void
  accessibilityLabel?: string
  testID?: string
}>

const StyledViewSlot = styled.View<{$width: number}>`
  width: ${({$width}) => $width}%;
`

export function PaperHeaderButton({width = 20, children, ...touchProps}: ButtonProps) {
  return (
    <StyledViewSlot $width={width}>
      {children ? (
        <Touchable style={{minHeight: MIN_TOUCH_SIZE, justifyContent: 'center'}} {...touchProps}>
          {children}
        </Touchable>
      ) : null}
    </StyledViewSlot>
  )
}

const slotGlyph = (Glyph: (props: GlyphProps) => React.JSX.Element) =>
  function SlotGlyph({testID}: {testID?: string}) {
    const {colors, spacing} = useAppTheme()
    const size = {width: spacing.lg, height: spacing.lg}
    return <Glyph {...size} fill={colors.onSurface} style={{alignSelf: 'center'}} testID={testID} />
  }

export const PaperHeaderBackIcon = slotGlyph(ArrowLeftSLineIcon)
export const PaperHeaderCloseIcon = slotGlyph(CloseLineIcon)
export const StyledEqualizerLineIcon = slotGlyph(EqualizerLineIcon)

/** The number of active filters, at the corner of the filter button. */
export const StyledBadge = styled(Badge)`
  position: absolute;
  top: -8px;
  right: -10px;
  color: ${({theme}) => theme.colors.onPrimary};
  background-color: ${({theme}) => theme.colors.primary};
`

export function PaperHeaderSearchbar({style, ...props}: ComponentProps<typeof Searchbar>) {
  const {colors} = useAppTheme()
  const field = useRef<TextInput>(null)
  return (
    <Searchbar
      ref={field}
      onIconPress={() => field.current?.focus()}
      onClearIconPress={() => field.current?.focus()}
      // The default icons come from a font that the app doesn't have.
      icon="magnify"
      clearIcon="close"
      searchAccessibilityLabel="Search"
      clearAccessibilityLabel="Clear search"
      {...props}
      style={[{borderWidth: 1, borderColor: colors.outline, backgroundColor: colors.surface}, style]}
    />
  )
}
