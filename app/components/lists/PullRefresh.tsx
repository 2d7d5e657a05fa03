import {RefreshControl, type RefreshControlProps} from 'react-native';
import {osName} from '@/app/platform/os';

export interface PullRefreshProps extends RefreshControlProps {
  color: string;
  /**
   * In browsers, turning the mouse wheel up at the top of the list also calls `onRefresh`. For chats, which load older
   * messages there.
   */
  refreshesOnWheel?: boolean;
}

/**
 * Reloads a list when the user pulls it down. On Android this control contains the list, so it stays even when
 * disabled: removing it would remount the list.
 */
export const PullRefresh = ({color, ...props}: PullRefreshProps) =>
  osName === 'ios' && props.enabled === false ? null : <RefreshControl tintColor={color} colors={[color]} {...props} />;
