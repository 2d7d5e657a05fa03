import type {ReactNode} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {CLASS_SITE, PLATE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Crown, MoreUser} from '@/app/img';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {getShowingMemberList, type MemberStripProps, memberConfig, moreMember} from './groupMemberHelpers';
import {MemberAvatar} from './MemberAvatar';

export interface GroupMemberCellProps extends MemberStripProps {
  isGroupMember?: boolean;
  siteClassStar?: {userInfo?: Partial<UserInfoFields>};
}

/** A few members of a group; a tap opens the full list. */
export function GroupMemberCell(props: GroupMemberCellProps) {
  const {site, groupType, isGroupMember} = props;
  const config = memberConfig(props);
  if (!config) return <View style={styles.area} />;
  const {memberCntInfo, analticePayload} = config;
  const caption = memberCntInfo && <Text style={styles.text}>{memberCntInfo}</Text>;
  const row = (content: ReactNode, isCentred = false) => (
    <TouchButton
      changeUnderlayColor
      underlayColor={Colors.bgColorF5}
      accessibilityLabel={memberCntInfo ?? '成员'}
      analPayload={analticePayload}
      onPress={() => moreMember(props)}
      buttonStyle={styles.area}
      style={[styles.row, isCentred && styles.centred]}
    >
      {content}
    </TouchButton>
  );
  switch (site.subType) {
    case CLASS_SITE:
      if (!isGroupMember) return null;
      return row(
        <>
          <View style={styles.members}>
            {Boolean(groupType) && <ClassStar {...props} />}
            <Members {...props} />
            {caption}
          </View>
          <Text style={styles.text}>已加入</Text>
        </>,
      );
    case PLATE:
      return row(
        <>
          {caption}
          <View style={styles.members}>
            <Members {...props} />
          </View>
        </>,
      );
    default:
      return row(
        <View style={styles.members}>
          <ClassStar {...props} />
          <Members {...props} />
        </View>,
        true,
      );
  }
}

function Members(props: MemberStripProps) {
  const {site, membDetailInfos = []} = props;
  const hasMore = membDetailInfos.length > (site.subType === PLATE ? 3 : 4);
  return (
    <>
      {getShowingMemberList(props).map(user => (
        <MemberAvatar key={user.id} user={user} />
      ))}
      {hasMore && <Image source={MoreUser} style={styles.more} />}
    </>
  );
}

const ClassStar = ({site, siteClassStar}: Pick<GroupMemberCellProps, 'site' | 'siteClassStar'>) =>
  site.siteStarMem && (
    <View>
      <MemberAvatar user={siteClassStar?.userInfo} style={styles.star} />
      <Image source={Crown} style={styles.crown} />
    </View>
  );

const styles = StyleSheet.create({
  area: {backgroundColor: Colors.white},
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
  },
  centred: {justifyContent: 'center'},
  members: {flexDirection: 'row', alignItems: 'center', gap: 6},
  more: {width: 26, height: 26},
  star: {borderColor: Colors.yellowEC, backgroundColor: Colors.yellowEC},
  crown: {position: 'absolute', top: -5, left: -4, width: 13, height: 13, transform: [{rotate: '-30deg'}]},
  text: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
