import {Component, type ReactNode} from 'react';
import type {SceneTable} from './sceneTable';

interface SceneErrorBoundaryProps extends Partial<Pick<SceneTable, 'LoadFailed'>> {
  onFailed?: () => void;
  children: ReactNode;
}

/**
 * Catches errors in the rendering of its children, so that the rest of the app keeps working. Shows `LoadFailed` in
 * their place, or nothing.
 */
export class SceneErrorBoundary extends Component<SceneErrorBoundaryProps, {hasFailed: boolean}> {
  state = {hasFailed: false};

  static getDerivedStateFromError = () => ({hasFailed: true});

  componentDidCatch(error: unknown) {
    this.props.onFailed?.();
    // thrown outside of React, the error reaches the global handler, which reports and logs it
    setTimeout(() => {
      throw error;
    });
  }

  render() {
    const {LoadFailed, children} = this.props;
    if (!this.state.hasFailed) return children;
    return LoadFailed && <LoadFailed reload={() => this.setState({hasFailed: false})} />;
  }
}
