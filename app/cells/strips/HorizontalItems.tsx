import {memo} from 'react';
import {StyleSheet, Text} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {CLASS_SITE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import type {RankedUser} from '@/packages/common/contract/discovery';
import type {GroupFields} from '@/packages/content/model/records/group/Group';
import {atLeastZero} from '../groups/GroupRow';
import {UserCard} from '../people/UserCard';
import {CardSpace} from './CardSpace';
import {GroupCard} from './GroupCard';

/** What a strip passes to each card, besides the fields of its item. */
export interface StripCardProps {
  data?: object;
  index?: number;
  isLast?: boolean;
  from?: Attribution;
  activeUserId?: string;
  analPayload?: AnalyticsPayload;
}

type Counts = 'articleCnt' | 'memberCnt' | 'followerCount';
type Shown = 'id' | 'name' | 'coverImage' | 'bannerImg' | 'campus' | 'status' | Counts;
type GroupItem = Partial<Pick<GroupFields, Shown>> & StripCardProps;

type AuthorFields = 'userId' | 'nickname' | 'avatar' | 'gender' | 'articleCount';
type AuthorItemProps = Partial<Pick<RankedUser, AuthorFields>> & StripCardProps;

const column = ({id: groupId}: GroupItem) => ({groupId, groupType: SPECIAL_COLUMN});

/** One of the week's most active authors. */
export const AuthorItem = memo(function AuthorItem({userId, nickname, articleCount = 0, ...rest}: AuthorItemProps) {
  const {avatar, gender, activeUserId, analPayload, index, isLast} = rest;
  const press = () =>
    open('PERSONAL_PROFILE', {
      userId,
      isSelf: userId === activeUserId,
      from: calcuStatFromParam('user', {source: 'ranking', subSource: 'activeUser', objectId: userId}),
    });
  return (
    <UserCard
      userId={userId}
      nickname={nickname}
      avatar={<RoundAvatar person={{avatar, gender}} size={60} onPress={press} />}
      lines={[`本周发文${articleCount}篇`]}
      height={187}
      passedProps={{index, isLastRow: isLast, analPayload}}
      isSingle
      onPress={press}
    />
  );
});

export const SpecialColumnItem = memo(function SpecialColumnItem(group: GroupItem) {
  const {name, coverImage, bannerImg, analPayload} = group;
  const picture = coverImage && smallImage(bannerImg || coverImage, WIDE, 100);
  return (
    <CardSpace {...group}>
      <TouchButton
        changeOpacity
        accessibilityLabel={name}
        analPayload={analPayload}
        onPress={() => open('GROUP_DETAIL_VIEW', column(group))}
      >
        <CacheImage uri={picture} style={styles.banner} />
      </TouchButton>
    </CardSpace>
  );
});

/** Can't be pressed, because the strip may also contain groups that aren't classes. */
export const ClassSiteItem = memo(function ClassSiteItem(group: GroupItem) {
  const {name, coverImage, articleCnt} = group;
  return (
    <CardSpace {...group}>
      <CacheImage uri={coverImage && smallImage(coverImage, SQUARE, SQUARE)} style={styles.square} />
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      <Text numberOfLines={1} style={styles.count}>
        {atLeastZero(articleCnt)}篇作品
      </Text>
    </CardSpace>
  );
});

const LONGEST_NAME = 10;
const shortName = (name = '') => (name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME)}...` : name);

/** One of the user's classes, on the page of his school. */
export const CampusClassSiteItem = memo(function CampusClassSiteItem(group: GroupItem) {
  const {id: groupId, name, coverImage, campus = '', status, articleCnt, memberCnt} = group;
  return (
    <GroupCard
      name={shortName(name)}
      coverImage={coverImage}
      isCertified={status === 'recognized'}
      lines={[campus, `${atLeastZero(articleCnt)}篇作品 · ${atLeastZero(memberCnt)}名成员`]}
      position={group}
      onPress={() => open('GROUP_DETAIL_VIEW', {groupId, groupType: CLASS_SITE})}
    />
  );
});

export const GroupRecGroupsItem = memo(function GroupRecGroupsItem(group: GroupItem) {
  const {name, coverImage, analPayload, articleCnt, followerCount} = group;
  return (
    <GroupCard
      name={name}
      coverImage={coverImage}
      lines={[`${atLeastZero(articleCnt)}篇作品  ${atLeastZero(followerCount)}关注`]}
      analPayload={analPayload}
      position={group}
      onPress={() => open('GROUP_DETAIL_VIEW', column(group))}
    />
  );
});

/** A column that a plate recommends. */
export const PlateRecColumnItem = memo(function PlateRecColumnItem(group: GroupItem) {
  const {name, coverImage, analPayload, articleCnt = 0, followerCount = 0, from} = group;
  return (
    <GroupCard
      name={name}
      coverImage={coverImage}
      lines={[`${articleCnt} 篇作品   ${followerCount} 关注`]}
      analPayload={analPayload}
      position={group}
      onPress={() => open('GROUP_DETAIL_VIEW', {...column(group), from: calcuStatFromParam('column', from)})}
    />
  );
});

interface LaterColumnProps extends GroupItem {
  creator?: {nickname?: string};
}

/** One of the latest columns. */
export const RecommendLaterColumn = memo(function RecommendLaterColumn({creator, ...group}: LaterColumnProps) {
  const {name, coverImage, analPayload, from} = group;
  return (
    <CardSpace {...group}>
      <TouchButton
        changeOpacity
        analPayload={analPayload}
        onPress={() => open('GROUP_DETAIL_VIEW', {...column(group), from: calcuStatFromParam('column', from)})}
        style={styles.later}
      >
        <CacheImage uri={coverImage && smallImage(coverImage, SQUARE, SQUARE)} style={styles.square} />
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text numberOfLines={1} style={styles.maker}>
          {creator?.nickname}
        </Text>
      </TouchButton>
    </CardSpace>
  );
});

const WIDE = 218;
const SQUARE = 120;

const styles = StyleSheet.create({
  banner: {width: WIDE, height: 100, borderRadius: 4, backgroundColor: Colors.bgF2},
  square: {width: SQUARE, height: SQUARE, borderRadius: 4, backgroundColor: Colors.bgF2},
  name: {
    width: SQUARE,
    marginTop: 6,
    fontSize: Sizes.font13,
    lineHeight: 18,
    fontWeight: 'bold',
    color: Colors.mainTextColor,
  },
  count: {width: SQUARE, fontSize: Sizes.font11, lineHeight: 16, color: Colors.text75},
  later: {minHeight: 166},
  maker: {width: SQUARE, fontSize: Sizes.font11, lineHeight: 16, color: '#b4b4b4'},
});
