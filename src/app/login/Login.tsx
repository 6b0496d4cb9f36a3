import {useEffect} from 'react'

import {usePortraitLock} from '@/components/usePortraitLock'
import {useAuth} from '@/identity/useAuth'
import {useAppDispatch} from '@/store/hooks'
import {toggleIsFetchingByKey} from '@/store/loading'
import {dismissToast} from '@/store/toast'
import {useInsets} from '@/ui-kit/insets'

import {
  StyledApiIdentifier,
  StyledImageBackground,
  StyledImageCVLogo,
  StyledSurfaceMainContainer,
  StyledTextSignIn,
  StyledTouchableSignIn,
  StyledViewEnvironmentContainer,
  StyledViewScreenContainer,
} from './Login.styles'

const LOADING_KEY = 'auth0Authentication'

export function Login() {
  const {isAuthInProgress, login} = useAuth()
  const dispatch = useAppDispatch()
  const {bottom} = useInsets()
  usePortraitLock()

  useEffect(() => {
    dispatch(toggleIsFetchingByKey({key: LOADING_KEY, isFetching: isAuthInProgress}))
    return () => void dispatch(toggleIsFetchingByKey({key: LOADING_KEY, isFetching: false}))
  }, [dispatch, isAuthInProgress])

  const signIn = () => {
    // Closes the message about the last failed sign-in.
    dispatch(dismissToast())
    void login()
  }

  return (
    <StyledImageBackground source={require('@/resources/img/bucket_dump_truck.webp')} resizeMode="cover">
      <StyledViewScreenContainer>
        <StyledSurfaceMainContainer style={{boxShadow: '0 4px 8px rgba(0, 0, 0, 0.3)'}}>
          <StyledImageCVLogo
            source={require('@/resources/img/ambrel_logo.png')}
            resizeMode="contain"
            accessibilityLabel="Ambrel"
          />
          <StyledTouchableSignIn onPress={signIn} testID="sign-in-button">
            <StyledTextSignIn variant="labelLarge">Sign In</StyledTextSignIn>
          </StyledTouchableSignIn>
        </StyledSurfaceMainContainer>
      </StyledViewScreenContainer>
      <StyledViewEnvironmentContainer>
        <StyledApiIdentifier style={{paddingBottom: bottom}} />
      </StyledViewEnvironmentContainer>
    </StyledImageBackground>
  )
}

export default Login
