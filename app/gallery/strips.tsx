import type {ComponentType} from 'react';
import {type ImageURISource, ScrollView, StyleSheet, View} from 'react-native';
import {ActiveCampus} from '@/app/cells/groups/ActiveCampus';
import {ActiveClassSite} from '@/app/cells/groups/ActiveClassSite';
import {ActiveClassSiteHorizontal} from '@/app/cells/groups/ActiveClassSiteHorizontal';
import {SchoolStar} from '@/app/cells/groups/SchoolStar';
import {
  AuthorItem,
  CampusClassSiteItem,
  ClassSiteItem,
  GroupRecGroupsItem,
  PlateRecColumnItem,
  SpecialColumnItem,
} from '@/app/cells/strips/HorizontalItems';
import {HorizontalStripView, type StripProps} from '@/app/cells/strips/HorizontalStripView';
import {RankArticleListSection} from '@/app/cells/strips/RankArticleListSection';
import {PageContent} from '@/app/components/lists/PageContent';
import type {AnyProps} from '@/app/components/lists/pageConfig';
import {ListViewLocations} from '@/app/constants/listLocations';
import {activityRanks} from '@/app/constants/RankBoardConfig';
import {Colors} from '@/app/constants/Theme';
import {ArticleListIcon, MyClass, Photo1, SpecialColumnIcon} from '@/app/img';
import {ActivityRankSection} from '@/app/scenes/Ranking/ActivityRankSection';
import type {GallerySection} from './Gallery';

const LONG = '一个很长很长的名字，长到这一行怎么也放不下它，可是大家都舍不得把它改短';
const photo = (Photo1 as ImageURISource).uri;
const counts = {articleCnt: 1280, memberCnt: 45, followerCount: 12345};

const groups = [
  {id: 'g1', name: '高二（3）班', campus: '青川第一中学', status: 'recognized', coverImage: photo, ...counts},
  {id: 'g2', name: LONG, campus: LONG, status: 'recognized', ...counts, bannerImg: photo, coverImage: photo},
  {id: 'g3', name: '草木小传', articleCnt: -3},
].map(group => ({subType: 'classSite', ...group}));
const people = ['林小满', LONG, ''].map((nickname, index) => ({
  userId: `p${index}`,
  nickname,
  articleCount: index * 3,
}));

const strip = (Card: ComponentType<any>, props: StripProps & AnyProps = {}) => (
  <HorizontalStripView
    title="推荐专栏"
    titleIcon={SpecialColumnIcon}
    listPropName="items"
    items={groups}
    listCellComponent={Card}
    {...props}
  />
);
const ofCampus = {type: 'CAMPUS_CLASS_SITE_LIST', title: '我的班级', titleIcon: MyClass};

const articles = ['雨后的操场', LONG, ''].map((title, index) => ({
  feed: {id: `a${index}`, title, abstract: LONG + LONG, cover: index ? undefined : photo},
}));

const special =
  (...types: string[]) =>
  () => (
    <View style={styles.list}>
      <PageContent
        rows={types.map(type => ({type, rule: 'rankByReadCount', title: '最多阅读', itemCnt: 3}))}
        disableFetchDatas
        scrollEnabled={false}
        pageConfig={{listPropName: 'rows', location: ListViewLocations.TIMELINE_INDEX, hideSeperator: true}}
      />
    </View>
  );

const star = {name: '青川第一中学', coverImage: photo, status: 'recognized', articCnt: 5210, memberCnt: 830};

export const stripExamples: GallerySection = {
  name: 'strips',
  exhibits: {
    authors: () => strip(AuthorItem, {items: people, title: '活跃作者'}),
    columns: () => strip(SpecialColumnItem),
    classes: () => strip(ClassSiteItem),
    'classes of a school': () => strip(CampusClassSiteItem, {...ofCampus, isGroupMember: true}),
    'columns of a plate': () => strip(PlateRecColumnItem, {type: 'GROUP_REC_GROUPS', titleIcon: undefined}),
    'recommended groups': () => strip(GroupRecGroupsItem),
    'without cards': () => (
      <>
        {strip(AuthorItem, {items: []})}
        {strip(CampusClassSiteItem, {...ofCampus, isGroupMember: true, items: []})}
        {strip(PlateRecColumnItem, {type: 'GROUP_REC_GROUPS', isGroupAdmin: true, items: [], moreText: '更多'})}
      </>
    ),
    articles: () => <RankArticleListSection title="最多阅读" titleIcon={ArticleListIcon} datas={articles} />,
    'articles that are loading': () => <RankArticleListSection title={LONG} titleIcon={ArticleListIcon} />,
    'strips inside a list': special('RANK_ARTICLE', 'REC_MULTI_ARTICLE', 'RANK_USER', 'REC_MULTI_TOPIC'),
    'strips of columns inside a list': special(
      'HOT_SPECIAL_COLUMN',
      'LATEST_SPECIAL_COLUMN',
      'RECOMMEND_SPECIAL_COLUMN',
    ),
    schools: () =>
      groups.map((group, index) => (
        <ActiveCampus
          key={group.id}
          group={group}
          rankValue={15 ** (index + 2)}
          passedProps={{isLastRow: index === 2}}
        />
      )),
    'active classes': () => groups.map(group => <ActiveClassSite key={group.id} group={group} />),
    'strip of active classes': () => (
      <ScrollView horizontal style={styles.strip}>
        {groups.map((data, index) => (
          <ActiveClassSiteHorizontal key={data.id} data={data} passedProps={{index, isLastRow: index === 2}} />
        ))}
      </ScrollView>
    ),
    activities: () => (
      <ActivityRankSection
        rankData={activityRanks.rankByActivity}
        data={{
          plateList: [...groups, {id: 'gone'}].map(({id: groupId}) => ({groupId})),
          groupList: groups.map((group, index) => ({
            ...group,
            coverCssColor: index ? undefined : '#5b8c6e',
            joinCnt: 77,
          })),
        }}
      />
    ),
    'star schools': () => (
      <>
        <SchoolStar
          schoolInfo={{...star, desc: LONG}}
          starInfo={{termCnt: 12}}
          passedProps={{index: 0, dividerTop: 8}}
        />
        <SchoolStar schoolInfo={{name: LONG, articCnt: -3}} starInfo={{desc: LONG + LONG}} />
      </>
    ),
  },
};

const styles = StyleSheet.create({
  list: {minHeight: 200},
  strip: {backgroundColor: Colors.white, paddingVertical: 12},
});
