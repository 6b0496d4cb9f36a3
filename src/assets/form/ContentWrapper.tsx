import type {PropsWithChildren} from 'react'
import {KeyboardAvoidingView, StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {BesideHomeButton} from '@/components/BesideHomeButton'
import {StyledScrollView, StyledViewFooter} from '@/components/formScreen.styles'
import {SaveFailure} from '@/components/SaveFailure'
import {Button} from '@/ui-kit/Button'
import {PADDED_COLUMN} from '@/ui-kit/column'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {ProgressBar} from '@/ui-kit/ProgressBar'

type Props = PropsWithChildren<{
  /** How many of the steps to a new asset are done, from 0 to 1. Without it, no progress is shown. */
  progress?: number
  title?: string
  /** The text of the button at the lower end. Without it, there is no button. */
  buttonText?: string
  buttonOnPress?: () => void
  buttonDisabled?: boolean
  /** Covers the page while something is being sent, so that the user can't change it. */
  showLoadingOverlay?: boolean
  /** Why the form could not be saved. */
  failure?: string
  /** Whether the home button floats over this page. */
  hasHomeButton?: boolean
}>

const StyledViewFields = styled.View`
  gap: ${({theme}) => theme.spacing.md}px;
`

/** The frame of all pages with a form about an asset. */
export function ContentWrapper({
  progress,
  title,
  buttonText,
  buttonOnPress,
  buttonDisabled = false,
  showLoadingOverlay = false,
  failure,
  hasHomeButton = true,
  children,
}: Props) {
  const button = (
    <Button
      title={buttonText}
      buttonType="primary"
      disabled={buttonDisabled || showLoadingOverlay}
      onPress={buttonOnPress}
      testID="button"
    />
  )
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.fill}>
      {progress !== undefined && (
        <ProgressBar percentage={progress * 100} height={4} accessibilityLabel="Steps done" />
      )}
      <StyledScrollView>
        <StyledViewFields>
          {title && (
            <Text variant="titleLarge" style={styles.title} accessibilityRole="header">
              {title}
            </Text>
          )}
          {children}
        </StyledViewFields>
      </StyledScrollView>
      {buttonText && (
        <StyledViewFooter>
          <View style={styles.foot}>
            <SaveFailure text={failure} />
            {hasHomeButton ? <BesideHomeButton>{button}</BesideHomeButton> : button}
          </View>
        </StyledViewFooter>
      )}
      <LoadingIndicator isVisible={showLoadingOverlay} />
    </KeyboardAvoidingView>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  title: {textAlign: 'center'},
  foot: {...PADDED_COLUMN, gap: 8},
})
