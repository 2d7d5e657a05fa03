import {useEffect} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {countOf} from '@/app/cells/groups/GroupRow';
import {Avatar} from '@/app/components/Avatar';
import {TouchButton} from '@/app/components/TouchButton';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MemberMore} from '@/app/img';
import {open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {
  GroupSpecialUserListContainer,
  type GroupSpecialUserListGiven,
} from '@/packages/content/containers/GroupSpecialUserListContainer';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import type {GroupPageProps} from '../groupPage';
import {cardShadow, isRecognized} from './column';
import {handleToGroupMember} from './columnMembers';

export interface ColumnMemberPreviewProps extends GroupPageProps {
  /** How often the page was pulled down: the people are asked for anew. */
  pulls?: number;
}

/** The first people of a column, and the way to all of them. */
export const ColumnMemberPreview = (props: ColumnMemberPreviewProps) =>
  isRecognized(props.site) ? (
    <GroupSpecialUserListContainer {...props} groupType={SPECIAL_COLUMN} component={ColumnMemberCard} />
  ) : (
    <ColumnEditorCard {...props} />
  );

function ColumnMemberCard(props: ColumnMemberPreviewProps & GroupSpecialUserListGiven) {
  const {datas, totalCnt, fetchDatas, pulls = 0} = props;
  useEffect(() => {
    outcome(fetchDatas, {pagingMode: 'pageLoad', noCache: pulls > 0});
  }, [fetchDatas, pulls]);
  return (
    <PeopleCard
      people={datas.map(({userInfo}) => userInfo)}
      text={totalCnt === undefined ? '' : `${totalCnt} 名成员`}
      radius={6}
      onPress={() => handleToGroupMember(props)}
    />
  );
}

/** The class star of a group has a place of his own. */
function ColumnEditorCard({site, groupType, membDetailInfos, adminCnt}: ColumnMemberPreviewProps) {
  const members: MemberRow[] = membDetailInfos ?? [];
  const editors = members.map(({userInfo}) => userInfo).filter(({id}) => id !== site.siteStarMem);
  return (
    <PeopleCard
      people={editors}
      text={`${countOf(adminCnt)}名编辑`}
      radius={4}
      onPress={() => open('GROUP_MEMBER', {groupId: site.id ?? '', groupType})}
    />
  );
}

interface PeopleCardProps {
  people: {id?: string; avatar?: string; gender?: number}[];
  text: string;
  radius: number;
  onPress: () => void;
}

const SHOWN = 5;

const PeopleCard = ({people, text, radius, onPress}: PeopleCardProps) => (
  <TouchButton
    changeOpacity
    onPress={onPress}
    buttonStyle={styles.button}
    style={[styles.card, {borderRadius: radius}]}
  >
    <View style={styles.people}>
      {people.slice(0, SHOWN).map(({id, avatar, gender}) => (
        <View key={id} style={styles.frame}>
          <Avatar isUser uri={avatar} gender={gender} width={AVATAR} height={AVATAR} radius={AVATAR / 2} />
        </View>
      ))}
    </View>
    <View style={styles.more}>
      <Text style={styles.text}>{text}</Text>
      <Image source={MemberMore} />
    </View>
  </TouchButton>
);

const AVATAR = 30;
const FRAME = 32;
const STEP = 26;

const styles = StyleSheet.create({
  button: {paddingTop: 8, paddingHorizontal: 15, backgroundColor: Colors.white},
  card: {
    height: 62,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 18,
    ...cardShadow,
  },
  people: {flexDirection: 'row'},
  frame: {
    width: FRAME,
    height: FRAME,
    marginRight: STEP - FRAME,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 2,
    borderRadius: FRAME / 2,
    borderColor: Colors.white,
    backgroundColor: Colors.white,
  },
  more: {flexDirection: 'row', alignItems: 'center', gap: 6},
  text: {fontSize: Sizes.font12, color: Colors.text75},
});
