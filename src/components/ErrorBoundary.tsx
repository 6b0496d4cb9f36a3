import {Component, type ErrorInfo, type PropsWithChildren} from 'react'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {logService} from '@/platform/logService'
import {updates} from '@/platform/updates'
import {Icon} from '@/ui-kit/Icon'

import {Button} from './Button'

const StyledViewContainer = styled.View`
  flex: 1;
  align-items: center;
  justify-content: center;
  gap: ${({theme}) => theme.spacing.lg}px;
  padding: ${({theme}) => theme.spacing.lg}px;
  background-color: ${({theme}) => theme.colors.background};
`
const StyledTextMessage = styled(Text)`
  max-width: 400px;
  text-align: center;
`

/** Shows a way out when a screen fails while it is drawn. */
export class ErrorBoundary extends Component<PropsWithChildren, {hasError: boolean}> {
  state = {hasError: false}

  static getDerivedStateFromError() {
    return {hasError: true}
  }

  componentDidCatch(error: Error, {componentStack}: ErrorInfo) {
    logService.error('error', {componentStack, error})
  }

  render() {
    if (!this.state.hasError) return this.props.children
    return (
      <StyledViewContainer>
        <Icon name="frown" type="light" size={100} />
        <StyledTextMessage variant="bodyLarge">
          Please try to restart the app. If the issue persists please uninstall and reinstall the app
        </StyledTextMessage>
        <Button title="Restart" buttonType="primary" onPress={updates.restartApp} />
      </StyledViewContainer>
    )
  }
}
