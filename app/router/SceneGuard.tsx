import {Component, type ReactNode} from 'react';
import type {SceneTable} from './sceneTable';

interface SceneGuardProps extends Pick<SceneTable, 'LoadFailed'> {
  children: ReactNode;
}

/** Keeps a scene that can't be drawn from taking the whole application with it. */
export class SceneGuard extends Component<SceneGuardProps, {hasFailed: boolean}> {
  state = {hasFailed: false};

  static getDerivedStateFromError = () => ({hasFailed: true});

  componentDidCatch(error: unknown) {
    // from here it reaches the handler that reports and records
    setTimeout(() => {
      throw error;
    });
  }

  render() {
    const {LoadFailed, children} = this.props;
    return this.state.hasFailed ? <LoadFailed reload={() => this.setState({hasFailed: false})} /> : children;
  }
}
