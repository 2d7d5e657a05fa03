import {byName} from '@/app/components/lists/byName';
import {openList} from '@/app/components/lists/generalList';
import type {Handed, PageContentHandle} from '@/app/components/lists/pageConfig';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import type {Attribution} from '@/app/constants/attribution';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {ListViewLocations} from '@/app/constants/listLocations';
import {ClassAdd, SearchBlack} from '@/app/img';
import {open} from '@/app/router';
import {getStore} from '@/app/services/currentStore';
import {hidePlateRecommondGroupGuide} from '@/app/services/guide/guideActions';
import {isPlateRecommondGroupGuideShowed} from '@/app/services/guide/guideSelectors';
import type {Bound} from '@/packages/common/Container';
import {GroupListContainer, type GroupListGiven} from '@/packages/content/containers/GroupListContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import type {HorizontalListProps} from './HorizontalListCell';

/** What a list needs whose rows can be followed. */
export type AsksFollows = Bound<{fetchUserFollowStatus: typeof fetchUserFollowStatus}>;

/** The follow buttons of the rows wait for how the viewer stands to each group. */
export function askFollowStatus(
  result: unknown,
  {props}: PageContentHandle<AsksFollows & Pick<GroupListGiven, 'groups'>>,
) {
  const targetUserIds = (props.groups ?? []).map(({id}) => id);
  if (result && targetUserIds.length) props.fetchUserFollowStatus({targetUserIds, type: 'group'});
}

/** What each list of columns has that can be followed. */
export const columnRows = {
  listPropName: 'groups',
  location: ListViewLocations.SPECIAL_COLUMN_LIST,
  hideSeperator: true,
  refreshDataDone: askFollowStatus,
} as const;

interface HotColumnsPage {
  title?: string;
  from?: Attribution;
  activeUserId?: string;
}

/** All columns, those that most people follow first. */
export const openHotColumns = ({title = '热门专栏', from, activeUserId}: HotColumnsPage = {}) =>
  openList<typeof GroupListContainer, Handed<'from'> & AsksFollows>({
    title,
    Container: GroupListContainer,
    listConfig: {
      dataType: 'hotGroups',
      groupType: SPECIAL_COLUMN,
      from,
      injectedActions: {fetchUserFollowStatus},
      pageConfig: {
        ...columnRows,
        noEmpty: true,
        activeUserId,
        analPayload: {code: 30206, event: '专栏主页-浏览热门专栏'},
        listCellProps: byName('from', 'userGroupIds'),
      },
    },
  });

/** All columns that a plate recommends. */
export function openPlateColumns(own: HorizontalListProps) {
  const {userId, groupId, plateName, isGroupAdmin, from, activeUserId, analPayload} = own;
  const search = {
    showRightImage: true,
    rightImage: ClassAdd,
    rightClickEvent: () => open('SEARCH_REC_GROUP', {plateName, userId, groupId, isGroupAdmin}),
  };
  openList<typeof GroupListContainer, Handed<'from' | 'isGroupAdmin'> & AsksFollows>({
    title: '热门专栏',
    Container: GroupListContainer,
    listConfig: {
      userId,
      groupId,
      isGroupAdmin,
      from,
      dataType: 'groupRecGroups',
      groupType: SPECIAL_COLUMN,
      itemCnt: 30,
      ignoreStatusType: true,
      injectedActions: {fetchUserFollowStatus},
      pageConfig: {
        ...columnRows,
        hideFooter: true,
        disableRefreshControl: true,
        activeUserId,
        analPayload,
        empty: {emptyType: 'EMPTY_LIST', desc: '当前版块还没有专栏，快去挑选优秀的专栏'},
        listCellOpers: byName('deleteContributions'),
        listCellProps: byName('from', 'userId', 'groupId', 'isGroupAdmin', 'userGroupIds'),
        actionSheetOptions: isGroupAdmin ? ['取消推荐该专栏', '取消'] : undefined,
      },
      navConfig: isGroupAdmin ? search : {},
    },
    guidance: () => isGroupAdmin && showPlateGuide(),
  });
}

/** Tells a plate's administrator once what he can do with its columns. */
function showPlateGuide() {
  const {dispatch, getState} = getStore();
  if (isPlateRecommondGroupGuideShowed(getState())) return;
  dispatch(hidePlateRecommondGroupGuide());
  const second = {
    guidanceText: '推荐相关的优质专栏到你的版块',
    nextText: '我知道了',
    imageType: 'GUIDANCE_COLUMN',
  } as const;
  showGuidance({
    guidanceText: '长按专栏可取消推荐',
    nextText: '下一个',
    imageType: 'GUIDANCE_ARTICLE',
    notHide: true,
    sureBtn: () => showGuidance(second),
  });
}

/** All classes of the user. */
export function openClassSites({userId, activeUserDetail = {}}: HorizontalListProps) {
  const {classNo, schoolCode} = activeUserDetail;
  openList({
    title: '我的班级',
    Container: GroupListContainer,
    listConfig: {
      dataType: 'typedUserGroups',
      groupType: 'classSite',
      userId,
      pageConfig: {
        listPropName: 'groups',
        analPayload: {event: '我的班级-浏览班级', code: 40302},
        location: ListViewLocations.MY_CLASS_GROUP_LIST,
        hideFooter: true,
        hideSeperator: true,
        disableLoadMore: true,
        empty: {emptyType: 'EMPTY_LIST', desc: '这个人看起来还没找到组织'},
      },
      navConfig: {
        showRightImage: true,
        rightImage: SearchBlack,
        clickWidth: 80,
        rightAnalPayload: {event: '我的班级-查找班级', code: 40303},
        rightClickEvent: () => open('SEARCH_CLASS', {userId: activeUserDetail.userId, classNo, schoolCode}),
      },
    },
  });
}
