import {Component, type ErrorInfo, type PropsWithChildren, type ReactNode} from 'react'

import {logService} from '@/platform/logService'

export type BoundaryProps = PropsWithChildren<{
  /** Draws what stands in place of the part that failed. Trying again begins that part anew. */
  renderFailure: (tryAgain: () => void) => ReactNode
}>

/** Keeps a failure while drawing to what lies inside. */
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
