import {QueryClientContext} from '@tanstack/react-query'
import {Component, type ErrorInfo, type PropsWithChildren, type ReactNode, use} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {logService} from '@/platform/logService'

import {Icon} from './Icon'
import {useSurface} from './surface'

type Props = PropsWithChildren<{
  /** Draws what stands in place of the part that failed. Trying again begins that part anew. */
  renderFailure: (tryAgain: () => void) => ReactNode
}>

/** Keeps a failure while drawing to the part of the app in which it happens. */
export function FailureBoundary(props: Props) {
  const cache = use(QueryClientContext)
  // The fault may lie in what the server has said: answers that nothing else shows are asked for anew.
  return <Boundary {...props} onTryAgain={() => cache?.removeQueries({type: 'inactive'})} />
}

class Boundary extends Component<Props & {onTryAgain: () => void}, {hasError: boolean}> {
  state = {hasError: false}

  static getDerivedStateFromError() {
    return {hasError: true}
  }

  componentDidCatch(error: Error, {componentStack}: ErrorInfo) {
    logService.error('error', {componentStack, error})
  }

  tryAgain = () => {
    this.props.onTryAgain()
    this.setState({hasError: false})
  }

  render() {
    return this.state.hasError ? this.props.renderFailure(this.tryAgain) : this.props.children
  }
}

/** Says that a part of the app has failed, over the ways out of it. */
export function Failure({text = 'Something went wrong here.', children}: PropsWithChildren<{text?: string}>) {
  const surface = useSurface()
  return (
    <View style={[styles.failure, {backgroundColor: surface.primaryBackground}]}>
      <Icon name="frown" type="light" size={100} />
      <Text style={[styles.text, {color: surface.text}]}>{text}</Text>
      <View style={styles.buttons}>{children}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  failure: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 24},
  text: {maxWidth: 400, fontSize: 16, lineHeight: 24, textAlign: 'center'},
  buttons: {width: 200, gap: 12},
})
