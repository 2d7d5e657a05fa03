import {RefreshControl, type RefreshControlProps} from 'react-native';

export interface PullRefreshProps extends RefreshControlProps {
  color: string;
}

/** Lets a list be pulled down to load it anew. */
export const PullRefresh = ({color, ...props}: PullRefreshProps) => (
  <RefreshControl tintColor={color} colors={[color]} {...props} />
);
