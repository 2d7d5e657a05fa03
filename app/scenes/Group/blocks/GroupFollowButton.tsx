import {StyleSheet, Text} from 'react-native';
import {FollowButton, type FollowButtonProps} from '@/app/cells/parts/FollowButton';
import {Colors, Sizes} from '@/app/constants/Theme';

interface GroupFollowButtonProps extends Pick<FollowButtonProps, 'subType' | 'customAnalPayload'> {
  groupId: string;
}

export const GroupFollowButton = ({groupId, ...rest}: GroupFollowButtonProps) => (
  <FollowButton
    {...rest}
    isSingle
    type="group"
    followeeId={groupId}
    renderCustomView={notFollowing => (
      <Text style={[styles.text, !notFollowing && styles.white]}>{notFollowing ? '关注' : '已关注'}</Text>
    )}
    getStyle={notFollowing => [styles.pill, !notFollowing && styles.followed]}
    getLoadingStyle={isFollow => ({color: isFollow ? Colors.mainColor : Colors.white})}
  />
);

const styles = StyleSheet.create({
  pill: {
    width: 60,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 12,
    borderColor: Colors.mainColor,
  },
  followed: {borderColor: Colors.disBg, backgroundColor: Colors.disBg},
  text: {fontSize: Sizes.font12, color: Colors.mainColor},
  white: {color: Colors.white},
});
