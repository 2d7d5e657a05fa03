import {openList} from '@/app/components/lists/generalList';
import type {PageContentHandle, PassedFromOpener} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import type {Attribution} from '@/app/constants/attribution';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {ListViewLocations} from '@/app/constants/listLocations';
import {ClassAdd, SearchBlack} from '@/app/img';
import {open} from '@/app/router';
import {getStore} from '@/app/services/currentStore';
import {hidePlateRecommondGroupGuide} from '@/app/services/guide/guideActions';
import {isPlateRecommondGroupGuideShowed} from '@/app/services/guide/guideSelectors';
import type {BoundActions} from '@/packages/common/Container';
import {GroupListContainer, type GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import type {HorizontalListProps} from './HorizontalListCell';

/** Needed by lists whose rows have a follow button. */
export type FollowStatusActions = BoundActions<{fetchUserFollowStatus: typeof fetchUserFollowStatus}>;

/** Fetches the follow status of all rows, because their buttons don't fetch their own. */
export function fetchFollowStatusOfRows(
  result: unknown,
  {props}: PageContentHandle<FollowStatusActions & Pick<GroupListProvidedProps, 'groups'>>,
) {
  const targetUserIds = (props.groups ?? []).map(({id}) => id);
  if (result && targetUserIds.length) props.fetchUserFollowStatus({targetUserIds, type: 'group'});
}

/** The configuration that all lists of columns with follow buttons share. */
export const columnListConfig = {
  listPropName: 'groups',
  location: ListViewLocations.SPECIAL_COLUMN_LIST,
  hideSeperator: true,
  refreshDataDone: fetchFollowStatusOfRows,
} as const;

interface HotColumnsPage {
  title?: string;
  from?: Attribution;
  activeUserId?: string;
}

/** Opens the list of all columns, the most followed first. */
export const openHotColumns = ({title = '热门专栏', from, activeUserId}: HotColumnsPage = {}) =>
  openList<typeof GroupListContainer, PassedFromOpener<'from'> & FollowStatusActions>({
    title,
    Container: GroupListContainer,
    listConfig: {
      dataType: 'hotGroups',
      groupType: SPECIAL_COLUMN,
      from,
      injectedActions: {fetchUserFollowStatus},
      pageConfig: {
        ...columnListConfig,
        noEmpty: true,
        activeUserId,
        analPayload: {code: 30206, event: '专栏主页-浏览热门专栏'},
        listCellProps: passThrough('from', 'userGroupIds'),
      },
    },
  });

/** Opens the list of all columns that a plate recommends. */
export function openPlateColumns(own: HorizontalListProps) {
  const {userId, groupId, plateName, isGroupAdmin, from, activeUserId, analPayload} = own;
  const search = {
    showRightImage: true,
    rightImage: ClassAdd,
    rightClickEvent: () => open('SEARCH_REC_GROUP', {plateName, userId, groupId, isGroupAdmin}),
  };
  openList<typeof GroupListContainer, PassedFromOpener<'from' | 'isGroupAdmin'> & FollowStatusActions>({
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
        ...columnListConfig,
        hideFooter: true,
        disableRefreshControl: true,
        activeUserId,
        analPayload,
        empty: {emptyType: 'EMPTY_LIST', desc: '当前版块还没有专栏，快去挑选优秀的专栏'},
        listCellOpers: passThrough('deleteContributions'),
        listCellProps: passThrough('from', 'userId', 'groupId', 'isGroupAdmin', 'userGroupIds'),
        actionSheetOptions: isGroupAdmin ? ['取消推荐该专栏', '取消'] : undefined,
      },
      navConfig: isGroupAdmin ? search : {},
    },
    guidance: () => isGroupAdmin && showPlateGuide(),
  });
}

/** Explains to a plate's administrator, once, what can be done with the columns. */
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
