import {RefreshControl, type RefreshControlProps} from 'react-native';
import {osName} from '@/app/platform/os';

export interface PullRefreshProps extends RefreshControlProps {
  color: string;
  /** Where what lies above is older: a wheel that is turned up at the top asks for it, too. */
  hearsWheel?: boolean;
}

/** Lets a list be pulled down to load it anew. Elsewhere the control holds the list, which would be built anew without it. */
export const PullRefresh = ({color, ...props}: PullRefreshProps) =>
  osName === 'ios' && props.enabled === false ? null : <RefreshControl tintColor={color} colors={[color]} {...props} />;
