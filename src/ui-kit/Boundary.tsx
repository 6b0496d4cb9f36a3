import {Component, type ErrorInfo, type PropsWithChildren, type ReactNode} from 'react'

import {logService} from '@/platform/logService'

export type BoundaryProps = PropsWithChildren<{
  /** Renders what the user sees instead of the failed part. `tryAgain` starts that part again. */
  renderFailure: (tryAgain: () => void) => ReactNode
}>

/** Catches a failure in the rendering of its children, so that the rest of the app keeps working. */
export class Boundary extends Component<BoundaryProps & {onTryAgain?: () => void}, {hasError: boolean}> {
  state = {hasError: false}

  static getDerivedStateFromError() {
    return {hasError: true}
  }

  componentDidCatch(error: Error, {componentStack}: ErrorInfo) {
    logService.error('error', {componentStack, error})
  }

  tryAgain = () => {
    this.props.onTryAgain?.()
    this.setState({hasError: false})
  }

  render() {
    return this.state.hasError ? this.props.renderFailure(this.tryAgain) : this.props.children
  }
}
