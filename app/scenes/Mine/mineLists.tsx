import {StyleSheet} from 'react-native';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {ListViewLocations} from '@/app/constants/listLocations';
import {open} from '@/app/router';
import {FeedListContainer} from '@/packages/content/containers/FeedListContainer';
import type {MineProps} from './mineProps';

export const openCollection = ({activeUserId}: MineProps) =>
  open('GENERAL_LIST_VIEW', {
    title: '我的收藏',
    Container: FeedListContainer,
    listConfig: {
      dataType: 'favFeed',
      userId: activeUserId,
      from: {source: 'mine', subSource: 'fav', objectId: activeUserId},
      pageConfig: {
        listPropName: 'datas',
        location: ListViewLocations.MY_COLLECTED_ARTICLES,
        hideSeperator: true,
        empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '收藏作品，闲暇时看看'},
        listCellProps: {from: 'from'},
        listCellOpers: {deleteFeedFav: 'deleteFeedFav'},
        actionSheetOptions: ['取消收藏', '取消'],
      },
    },
  });

/** For those who haven't said where they go to school. */
export const openNoSchool = () => open('GENERAL_LIST_VIEW', {title: '我的学校', Container: NoSchool, listConfig: {}});

const NoSchool = () => (
  <EmptyView
    emptyType="EMPTY_NO_SCHOOL"
    desc={'你还没有设置当前所在学校哦\n快去完善个人学校信息吧'}
    showEmptyBtn
    emptyBtnText="去设置"
    emptyBtnClick={() => open('EDIT_PROFILE_VIEW')}
    containerStyle={styles.page}
  />
);

/** Stands in for the lists that aren't built yet. */
export const openListToCome = (title: string) =>
  open('GENERAL_LIST_VIEW', {title, Container: ListToCome, listConfig: {}});

const ListToCome = () => <EmptyView desc="敬请期待" containerStyle={styles.page} />;

const styles = StyleSheet.create({page: {flexGrow: 1}});
