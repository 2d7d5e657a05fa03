import {RefreshControl, type RefreshControlProps} from 'react-native';
import {osName} from '@/app/platform/os';

export interface PullRefreshProps extends RefreshControlProps {
  color: string;
  /** For lists with older rows above, such as chats: in browsers, turning the wheel up at the top loads them, too. */
  hearsWheel?: boolean;
}

/**
 * Reloads a list when the user pulls it down. On Android this control contains the list, so it stays even when
 * disabled: removing it would remount the list.
 */
export const PullRefresh = ({color, ...props}: PullRefreshProps) =>
  osName === 'ios' && props.enabled === false ? null : <RefreshControl tintColor={color} colors={[color]} {...props} />;
