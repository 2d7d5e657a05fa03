import {Component, type ReactNode} from 'react';
import type {SceneTable} from './sceneTable';

interface SceneGuardProps extends Partial<Pick<SceneTable, 'LoadFailed'>> {
  onFailed?: () => void;
  children: ReactNode;
}

/** Keeps what can't be drawn from taking the whole application with it; nothing shows there without `LoadFailed`. */
export class SceneGuard extends Component<SceneGuardProps, {hasFailed: boolean}> {
  state = {hasFailed: false};

  static getDerivedStateFromError = () => ({hasFailed: true});

  componentDidCatch(error: unknown) {
    this.props.onFailed?.();
    // from here it reaches the handler that reports and records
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
