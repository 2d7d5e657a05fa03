import {StyleSheet, Text, View} from 'react-native';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {Divider} from '@/app/components/Divider';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {UserTypeTag} from '@/app/components/UserTypeTag';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getTypeOrAllInfo} from '@/app/constants/userTypes';
import type {FoundUser} from '@/packages/common/contract/profiles';

interface FoundUserRowProps {
  user: FoundUser;
  isSelf: boolean;
  isFollowed: boolean;
  onPress: (user: FoundUser) => void;
}

export function FoundUserRow({user, isSelf, isFollowed, onPress}: FoundUserRowProps) {
  const {id, nickname, type, detail} = user;
  const school = getTypeOrAllInfo(detail, type);
  return (
    <>
      <TouchRow changeUnderlayColor onPress={() => onPress(user)} style={styles.row}>
        <RoundAvatar person={user} size={50} viewProfileEnabled isSelf={isSelf} />
        <RowBody style={styles.person}>
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.name}>
              {nickname}
            </Text>
            <UserTypeTag userType={type} />
          </View>
          {Boolean(school) && (
            <Text numberOfLines={1} style={styles.school}>
              {school}
            </Text>
          )}
        </RowBody>
        {!isFollowed && <FollowButton followeeId={id} />}
      </TouchRow>
      <Divider style={styles.divider} />
    </>
  );
}

const styles = StyleSheet.create({
  row: {minHeight: 82, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 15},
  person: {flex: 1, gap: 5},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {flexShrink: 1, fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  school: {fontSize: Sizes.font12, color: Colors.text75},
  divider: {marginLeft: 77},
});
