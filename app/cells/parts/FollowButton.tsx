import {type ReactNode, useEffect, useState} from 'react';
import {type StyleProp, StyleSheet, type TextStyle, type ViewStyle} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {type AnalyticsPayload, TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {useSinglePress} from '@/app/components/useSinglePress';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {ifSameUser} from '@/app/services/currentStore';
import type {BoundActions} from '@/packages/common/Container';
import {isRefused} from '@/packages/common/contract/refusals';
import {type Outcome, outcome} from '@/packages/common/outcome';
import {useFailedLoad} from '@/packages/common/useReload';
import {followGroup, unfollowGroup} from '@/packages/content/actions/groupFollows';
import {FollowActionContainer, type FollowActionProvidedProps} from '@/packages/user/containers/FollowActionContainer';
import {type FollowStatus, followStatusEnum, isNotFollowing} from '@/packages/user/followStatus';
import {failureText} from '../runWithToast';
import {type FollowShowType, FollowStatusLabel} from './FollowStatusLabel';

export {followStatusEnum};

type ByStatus<T> = (notFollowing: boolean, status?: FollowStatus) => T;

export interface FollowButtonProps {
  followeeId?: string;
  type?: 'user' | 'group';
  subType?: string;
  /** The button fetches the follow status itself. In a list, the page fetches it for all rows. */
  isSingle?: boolean;
  showType?: FollowShowType;
  /** `style` is for the inner box, `buttonStyle` for the touch area. */
  style?: StyleProp<ViewStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  getStyle?: ByStatus<StyleProp<ViewStyle>>;
  getButtonStyle?: ByStatus<StyleProp<ViewStyle>>;
  getLoadingStyle?: ByStatus<StyleProp<TextStyle>>;
  /** Replaces the usual label and frame, unless it returns nothing. */
  renderCustomView?: ByStatus<ReactNode>;
  /** Returns false to stop the press. */
  handleOnPress?: (button: TouchButtonHandle) => unknown;
  handleFollowCallback?: (isFollowed: boolean) => void;
  analPayload?: AnalyticsPayload;
  customAnalPayload?: AnalyticsPayload;
}

const groupActions = {followGroup, unfollowGroup};

interface FollowButtonViewProps
  extends FollowButtonProps,
    FollowActionProvidedProps,
    BoundActions<typeof groupActions> {}

/**
 * Shows whether the signed-in user follows a user or a group, and changes it. Shows nothing for the user's own account.
 */
export function FollowButton(props: FollowButtonProps) {
  return <FollowActionContainer {...props} component={FollowButtonView} injectedActions={groupActions} />;
}

const followedText = (point?: number) => (point ? `关注成功，积分+${point}` : '关注成功');

function FollowButtonView(props: FollowButtonViewProps) {
  const {followeeId = '', type = 'user', subType, isSingle, activeUserId, followStatus, fetchUserFollowStatus} = props;
  const isOther = followeeId !== '' && followeeId !== activeUserId;
  const press = useSinglePress(handlePress);
  const notFollowing = isNotFollowing(followStatus);
  const [hasFailed, setFailed] = useState(false);
  useFailedLoad(hasFailed && !followStatus, askStatus);

  // biome-ignore lint/correctness/useExhaustiveDependencies: fetch again when another user signs in, not on each render
  useEffect(() => {
    if (isSingle && isOther) askStatus();
  }, [isSingle, isOther, followeeId, activeUserId, type, subType, fetchUserFollowStatus]);

  if (!isOther) return null;

  async function askStatus(): Promise<FollowStatus | undefined> {
    const answer = await outcome(fetchUserFollowStatus, {targetUserIds: [followeeId], subType, type});
    setFailed(!answer.ok);
    // visitors have no follow status
    return answer.ok ? answer.value?.data?.[0]?.status : undefined;
  }

  /** Whether the backend has made the change although there was no response. */
  async function hasArrived(error: any, isFollow: boolean) {
    if (isRefused(error)) return false;
    const status = await ifSameUser(askStatus());
    return status !== undefined && isNotFollowing(status) !== isFollow;
  }

  function showLoading(button: TouchButtonHandle, isFollow: boolean) {
    const usual = isFollow ? {color: Colors.mainColor} : undefined;
    button.handleLoading(true, props.getLoadingStyle ? props.getLoadingStyle(isFollow, followStatus) : usual);
  }

  async function change(button: TouchButtonHandle, isFollow: boolean) {
    showLoading(button, isFollow);
    let result: Outcome<{point?: number; isAdmin?: boolean} | undefined> = await (type === 'group'
      ? outcome(isFollow ? props.followGroup : props.unfollowGroup, {platform: osName, groupId: followeeId})
      : outcome(isFollow ? props.follow : props.unfollow, {platform: osName, userId: followeeId}));
    if (!result.ok && (await hasArrived(result.error, isFollow))) result = {ok: true, value: undefined};
    if (result.ok) showToast({text: isFollow ? followedText(result.value?.point) : '取消关注成功！', type: 'success'});
    else showToast({text: failureText(result.error, isFollow ? '关注失败！' : '取消关注失败！')});
    button.handleLoading(false);
    if (result.ok) props.handleFollowCallback?.(isFollow);
    return result.ok;
  }

  async function handlePress(button: TouchButtonHandle) {
    if (props.handleOnPress?.(button) === false) return;
    if (!activeUserId) return void open('LOGIN_VIEW');
    if (followStatus) return change(button, notFollowing);
    showLoading(button, true);
    const status = await ifSameUser(askStatus());
    if (status && isNotFollowing(status)) return change(button, true);
    // the button said "关注" (follow), so if the user already follows, the press must not unfollow
    button.handleLoading(false);
    return Boolean(status);
  }

  const {showType = 'text', renderCustomView, getStyle, getButtonStyle} = props;
  const custom = renderCustomView?.(notFollowing, followStatus);
  const frame = !custom && showType === 'text' && [styles.frame, notFollowing ? styles.open : styles.done];
  return (
    <TouchButton
      changeOpacity
      onPress={press}
      analPayload={props.analPayload}
      customAnalPayload={props.customAnalPayload}
      style={[frame, props.style, getStyle?.(notFollowing, followStatus)]}
      buttonStyle={[props.buttonStyle, getButtonStyle?.(notFollowing, followStatus)]}
    >
      {custom || <FollowStatusLabel showType={showType} status={followStatus} />}
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  frame: {
    // the longest label fits, so the button keeps its width when the status changes
    minWidth: 76,
    minHeight: 28,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 2,
    borderWidth: StyleSheet.hairlineWidth,
  },
  open: {borderColor: Colors.mainColor, backgroundColor: Colors.white},
  done: {borderColor: Colors.greyEE, backgroundColor: Colors.greyEE},
});
