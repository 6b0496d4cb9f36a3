import {useFocusEffect} from '@react-navigation/native'
import {type PropsWithChildren, useCallback, useState} from 'react'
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
  /** How far this page is on the way to a new asset: from 0 to 1. Without it there is no such way. */
  progress?: number
  title?: string
  /** The button at the lower end. Without a text there is none. */
  buttonText?: string
  buttonOnPress?: () => void
  buttonDisabled?: boolean
  /** Something is on its way: nobody touches the page meanwhile. */
  showLoadingOverlay?: boolean
  /** Why it could not be saved. */
  failure?: string
  /** Whether the home button floats over this page. */
  hasHomeButton?: boolean
}>

const StyledViewFields = styled.View`
  gap: ${({theme}) => theme.spacing.md}px;
`

const SETTLES_AFTER_MS = 400

/** The pages have their buttons in the same place: the second press of an eager finger isn't meant for the next one. */
function useIsSettled() {
  const [isSettled, setIsSettled] = useState(false)
  useFocusEffect(
    useCallback(() => {
      const timer = setTimeout(() => setIsSettled(true), SETTLES_AFTER_MS)
      return () => {
        clearTimeout(timer)
        setIsSettled(false)
      }
    }, []),
  )
  return isSettled
}

/** The frame of all pages that describe an asset. */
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
  const isSettled = useIsSettled()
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
        <StyledViewFooter style={{pointerEvents: isSettled ? 'auto' : 'none'}}>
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
