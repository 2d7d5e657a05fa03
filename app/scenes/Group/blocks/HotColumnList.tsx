import type {Ref} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {columnListConfig, type FollowStatusActions} from '@/app/cells/strips/stripLists';
import {CacheImage} from '@/app/components/CacheImage';
import {openList} from '@/app/components/lists/generalList';
import {passThrough} from '@/app/components/lists/passThrough';
import {useHandle} from '@/app/components/useHandle';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {outcome} from '@/packages/common/outcome';
import {GroupListContainer, type GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {CardStrip, type CardStripHandle, StripCard, StripSkeleton} from './CardStrip';

interface HotColumnsProps {
  /** The plate's id. */
  groupId: string;
  /** Shows placeholders until the columns have loaded. */
  isAwaited: boolean;
  ref?: Ref<CardStripHandle>;
}

const plateParams = (tag: string) =>
  ({dataType: 'hotGroups', groupType: SPECIAL_COLUMN, dataSource: 'plate', tag}) as const;

/** The most followed columns of a plate. */
export const HotColumns = ({groupId, ...props}: HotColumnsProps) => (
  <GroupListContainer {...plateParams(groupId)} itemCnt={5} groupId={groupId} {...props} component={HotColumnList} />
);

function HotColumnList(props: HotColumnsProps & GroupListProvidedProps) {
  const {groups, groupId, isAwaited, activeUserId, fetchDatas, ref} = props;
  useHandle(ref, {refreshDatas: asked => outcome(fetchDatas, {pagingMode: 'pageLoad', ...asked})});
  if (!groups?.length) return isAwaited && <StripSkeleton height={HEIGHT} cardWidth={WIDTH} />;

  const lookMoreColumn = () =>
    openList<typeof GroupListContainer, FollowStatusActions>({
      title: '热门专栏',
      Container: GroupListContainer,
      listConfig: {
        ...plateParams(groupId),
        injectedActions: {fetchUserFollowStatus},
        pageConfig: {...columnListConfig, noEmpty: true, activeUserId, listCellProps: passThrough('activeUserId')},
      },
    });
  return (
    <CardStrip title="热门专栏" height={HEIGHT} onMore={lookMoreColumn}>
      {groups.map(({id, name, coverImage, followerCount}) => (
        <StripCard
          key={id}
          width={WIDTH}
          height={140}
          onPress={() => open('GROUP_DETAIL_VIEW', {groupId: id, groupType: SPECIAL_COLUMN, comeFrom: 'find'})}
        >
          <CacheImage uri={smallImage(coverImage, WIDTH, COVER)} defaultSource={DefaultPhoto} style={styles.cover} />
          <View style={styles.texts}>
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            <Text numberOfLines={1} style={styles.count}>{`${atLeastZero(followerCount)}人关注`}</Text>
          </View>
        </StripCard>
      ))}
    </CardStrip>
  );
}

const HEIGHT = 174;
const WIDTH = 134;
const COVER = 80;

const styles = StyleSheet.create({
  cover: {
    width: WIDTH,
    height: COVER,
    borderTopLeftRadius: 4,
    borderTopRightRadius: 4,
    backgroundColor: Colors.bgF2,
  },
  texts: {gap: 4, padding: 8},
  name: {fontSize: Sizes.font13, lineHeight: 18, fontWeight: 'bold', color: Colors.mainTextColor},
  count: {fontSize: Sizes.font11, lineHeight: 16, color: Colors.text94},
});
