import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnAdd, SearchBlack} from '@/app/img';
import {open} from '@/app/router';
import {openActivitySquare} from '../Activity/openActivitySquare';
import {ClassList} from '../Mine/ClassList';
import {openColumnCreation, openGroups, rightButtonProps} from '../Mine/mineLists';
import type {ProfileProps} from './profileProps';

function pronounOf({userId, activeUserId, userInfo}: ProfileProps) {
  if (userId === activeUserId) return '我';
  return !userInfo?.id || Number(userInfo.gender) === 1 ? '他' : '她';
}

/** The rows that open the lists of a user's groups. */
export function groupListRows(page: ProfileProps) {
  const {userId = ''} = page;
  const who = pronounOf(page);
  const isOwn = who === '我';
  const ofGroups = {location: ListViewLocations.MY_CLASS_GROUP_LIST, hideFooter: true};

  const handleToMyColumn = (title: string) =>
    openGroups(title, userId, 'manageColumn', {
      dataType: 'typedUserGroups',
      groupType: 'interest',
      pageConfig: {
        ...ofGroups,
        empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '还未创建专栏或成为专栏编辑', containerStyle: {paddingTop: 150}},
      },
      navConfig: isOwn ? rightButtonProps(ColumnAdd, '创建专栏', openColumnCreation) : undefined,
    });

  const handleToMyClass = (title: string) =>
    openGroups(title, userId, 'userDetail', {
      dataType: 'typedUserGroups',
      groupType: 'classSite',
      component: ClassList,
      pageConfig: {
        ...ofGroups,
        empty: {emptyType: 'EMPTY_NO_CLASS', desc: '这个人看起来还没找到组织', containerStyle: {paddingTop: 150}},
      },
      navConfig: isOwn
        ? rightButtonProps(SearchBlack, '查找班级', () => open('SEARCH_CLASS', {userId: page.userId}))
        : undefined,
    });

  const handleToMyJoinActively = (title: string) =>
    openGroups(title, userId, 'userDetail', {
      dataType: 'userActivities',
      pageConfig: {
        location: ListViewLocations.ACTIVITY_CELL,
        empty: {
          emptyType: 'DEFAULT_NO_CONTENT',
          containerStyle: {paddingTop: 80},
          desc: isOwn ? '还未参加任何活动练笔 \n去活动广场看看吧' : `${who}还未参加任何活动练笔`,
          ...(isOwn && {
            showEmptyBtn: true,
            emptyBtnText: '参与活动 赢取丰厚礼品',
            emptyBtnStyle: {width: PAGE_WIDTH - 70, minHeight: 44, backgroundColor: Colors.mainColor},
            emptyBtnTextStyle: {fontSize: Sizes.font15, color: Colors.white},
            emptyBtnClick: openActivitySquare,
          }),
        },
      },
    });

  const row = (name: string, openList: (title: string) => void) => {
    const title = who + name;
    return {title, action: () => openList(title)};
  };
  return [
    row('管理的专栏', handleToMyColumn),
    row('所在的班级', handleToMyClass),
    row('参加的活动', handleToMyJoinActively),
  ];
}
