import {type ComponentType, memo} from 'react';
import type {CellProps} from '@/app/components/lists/cell';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {userRanks} from '@/app/constants/RankBoardConfig';
import {ActiveUserIcon, ClassSiteIcon, MyClass, SpecialColumnIcon} from '@/app/img';
import {open} from '@/app/router';
import type {AnyContainer, OwnPropsOf, ViewPropsOf} from '@/packages/common/Container';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {GroupListContainer} from '@/packages/content/containers/GroupListContainer';
import {RankListContainer} from '@/packages/content/containers/RankListContainer';
import {AuthorItem, CampusClassSiteItem, ClassSiteItem, PlateRecColumnItem, SpecialColumnItem} from './HorizontalItems';
import {HorizontalStripView, type StripProps} from './HorizontalStripView';
import {openClassSites, openPlateColumns} from './stripLists';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    /** Called with the position of a strip in its page. */
    onScrollEnable?: StripProps['onScrollEnable'];
  }
}

export interface HorizontalListProps extends Partial<CellProps>, Omit<StripProps, 'onMorePressed'> {}

interface StripKind {
  Container: ComponentType<any>;
  /** Props for the container and for `HorizontalStripView`. */
  props: (own: HorizontalListProps) => object;
}

/** Makes an entry of `strips`. The types check `props` against what `Container` needs and provides. */
const strip =
  <C extends AnyContainer>(Container: C) =>
  (props: (own: HorizontalListProps) => OwnPropsOf<C> & StripProps<ViewPropsOf<C>>): StripKind => ({Container, props});

const recommended = {dataType: 'recommendGroups', groupType: SPECIAL_COLUMN} as const;
const onScroll = (scrollKey: string, {analPayload, operations}: HorizontalListProps) => ({
  scrollKey,
  analPayload,
  onScrollEnable: operations?.onScrollEnable,
});

const strips: Record<string, StripKind> = {
  REC_MULTI_ARTICLE: strip(GroupListContainer)(own => ({
    ...recommended,
    listPropName: 'groups',
    title: '推荐专栏',
    titleIcon: SpecialColumnIcon,
    listCellComponent: SpecialColumnItem,
    onMorePressed: () => open('RECOMMEND_SPECIAL_COLUMN', {...recommended, title: '推荐专栏'}),
    moreText: own.moreText || '更多专栏',
    moreTextAnalPayload: {event: '发现首页-查看更多推荐专栏', code: 20115},
    ...onScroll('recommendGroups', own),
  })),
  RANK_USER: strip(RankListContainer)(own => ({
    type: 'RANK_USER',
    rule: 'rankByArticleCount',
    listPropName: 'datas',
    title: '活跃作者',
    titleIcon: ActiveUserIcon,
    listCellComponent: AuthorItem,
    onMorePressed: () => open('DATA_LIST', {rankData: userRanks.rankByArticleCount}),
    moreText: own.moreText || '更多作者',
    moreTextAnalPayload: {event: '发现首页-查看更多活跃作者', code: 20117},
    ...onScroll('rankUsers', own),
  })),
  REC_MULTI_TOPIC: strip(GroupListContainer)(own => ({
    dataType: 'recommendGroups',
    listPropName: 'groups',
    title: own.title || '我的班级',
    titleIcon: own.titleIcon || ClassSiteIcon,
    listCellComponent: ClassSiteItem,
    moreText: own.moreText || '进入校园',
  })),
  CAMPUS_CLASS_SITE_LIST: strip(GroupListContainer)(own => ({
    type: own.type,
    dataType: 'typedUserGroups',
    groupType: 'classSite',
    listPropName: 'groups',
    title: own.title || '我的班级',
    titleIcon: own.titleIcon || MyClass,
    listCellComponent: CampusClassSiteItem,
    onMorePressed: () => openClassSites(own),
    isGroupMember: own.isGroupMember,
    userId: own.activeUserDetail?.userId,
    activeUserDetail: own.activeUserDetail,
    getListRef: own.getListRef,
  })),
  GROUP_REC_GROUPS: strip(GroupListContainer)(own => {
    const {type, userId, groupId, plateName, isGroupAdmin, from, analPayload, getListRef} = own;
    return {
      type,
      userId,
      groupId,
      plateName,
      isGroupAdmin,
      from,
      analPayload,
      getListRef,
      dataType: 'groupRecGroups',
      groupType: SPECIAL_COLUMN,
      ignoreStatusType: true,
      listPropName: 'groups',
      title: '推荐专栏',
      listCellComponent: PlateRecColumnItem,
      onMorePressed: () => openPlateColumns(own),
      moreText: own.moreText || '更多',
      moreTextAnalPayload: {event: '版块详情-查看更多推荐专栏', code: 30116},
    };
  }),
};

const FEW = 5;

/** A strip of cards as a row of a list. The row's `type` chooses the strip. */
export const HorizontalListCell = memo(function HorizontalListCell(own: HorizontalListProps) {
  const kind = getOwnValue(strips, own.type);
  if (!kind) return null;
  const given = {...own, getListRef: own.getListRef ?? own.config?.getListRef};
  return <kind.Container {...kind.props(given)} itemCnt={own.itemCnt || FEW} component={HorizontalStripView} />;
});
export default HorizontalListCell;
