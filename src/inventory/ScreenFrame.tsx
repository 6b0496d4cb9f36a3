import type {ComponentProps, PropsWithChildren, ReactNode} from 'react'
import {KeyboardAvoidingView, StyleSheet} from 'react-native'
import {styled} from 'styled-components/native'

import {useActivityContext} from '@/components/ActivityProvider'
import {BesideHomeButton} from '@/components/BesideHomeButton'
import {StyledViewFooter} from '@/components/formScreen.styles'
import {ScreenHeader} from '@/components/ScreenHeader'
import {COLUMN} from '@/ui-kit/column'

const StyledViewScreen = styled.View`
  flex: 1;
  background-color: ${({theme}) => theme.colors.background};
`

type Props = PropsWithChildren<ComponentProps<typeof ScreenHeader> & {button?: ReactNode}>

/** The frame of the inventory screens: header, content, and below it the main button. */
export function ScreenFrame({button, children, ...header}: Props) {
  const {isKeyboardOpen} = useActivityContext()
  return (
    <StyledViewScreen>
      <ScreenHeader {...header} />
      <KeyboardAvoidingView behavior="padding" style={styles.content}>
        {children}
      </KeyboardAvoidingView>
      {button && !isKeyboardOpen && (
        <StyledViewFooter>
          <BesideHomeButton>{button}</BesideHomeButton>
        </StyledViewFooter>
      )}
    </StyledViewScreen>
  )
}

const styles = StyleSheet.create({content: {...COLUMN, flex: 1}})
