import {type ReactNode, type Ref, useEffect, useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {openList} from '@/app/components/lists/generalList';
import type {PassedFromOpener} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import {useHandle} from '@/app/components/useHandle';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {GroupUserPubCountListContainer} from '@/packages/content/containers/GroupUserPubCountListContainer';
import {RankListContainer} from '@/packages/content/containers/RankListContainer';
import type {GroupInfo} from '@/packages/content/model/group/selectors';
import {RankArticleStrip} from './RankArticleStrip';
import {RankAuthorStrip} from './RankAuthorStrip';
import type {RankStripHandle} from './RankStrip';

export interface GroupRankTabHandle {
  refreshDatas(): Promise<unknown>;
}

export interface GroupRankTabProps {
  site: GroupInfo;
  groupId: string;
  comeFrom?: string;
  /** Also ranks the authors by their number of articles. */
  publishNumber?: boolean;
  listType?: string;
  getRef?: Ref<GroupRankTabHandle>;
}

export const GroupRankTab = (props: GroupRankTabProps) => <GroupRankView {...props} />;

const ARTICLES = [
  {rule: 'rankByCommentCount', title: '热评文章'},
  {rule: 'rankByLikeDegree', title: '最受喜欢'},
];
const weekly = {type: 'RANK_GROUP_ARTICLE', period: 'weekly'} as const;

function GroupRankView({site, groupId, comeFrom, publishNumber, getRef}: GroupRankTabProps) {
  const strips = useRef(new Map<string, RankStripHandle | null>());
  const refreshStrips = (noCache: boolean) =>
    Promise.all([...strips.current.values()].map(strip => strip?.refreshDatas({noCache})));
  useHandle(getRef, {refreshDatas: () => refreshStrips(true)});
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only once; later the page calls `refreshDatas`
  useEffect(() => {
    refreshStrips(false);
  }, []);

  const attachStrip = (name: string) => (strip: RankStripHandle | null) => void strips.current.set(name, strip);
  const getFeedStatFrom = (subSource = '') => ({
    source: site.subType === CLASS_SITE ? 'classSiteDetail' : 'plateDetail',
    subSource,
    objectId: groupId,
  });
  const handleHotArticleMore = (rule: string, title: string) =>
    open('DATA_LIST', {
      groupId: site.id,
      userId: site.abstUser,
      rankData: {key: rule, rule, title, ...weekly, periodName: '周榜', itemCnt: 10},
      showEssence: true,
      from: getFeedStatFrom(rule),
    });
  return (
    <View style={styles.page}>
      {publishNumber && (
        <Section title="活跃作者" onMore={() => handleMoreUser(groupId, getFeedStatFrom())}>
          <GroupUserPubCountListContainer
            ref={attachStrip('authors')}
            groupId={site.id}
            period="All"
            comeFrom={comeFrom}
            component={RankAuthorStrip}
          />
        </Section>
      )}
      {ARTICLES.map(({rule, title}) => (
        <Section key={rule} title={title} onMore={() => handleHotArticleMore(rule, title)}>
          <RankListContainer
            ref={attachStrip(rule)}
            {...weekly}
            rule={rule}
            groupId={site.id}
            from={getFeedStatFrom(rule)}
            component={RankArticleStrip}
          />
        </Section>
      ))}
    </View>
  );
}

const handleMoreUser = (groupId: string, from: object) =>
  openList<typeof GroupUserPubCountListContainer, PassedFromOpener<'from'>>({
    title: '活跃作者',
    Container: GroupUserPubCountListContainer,
    listConfig: {
      period: 'All',
      groupId,
      from,
      pageConfig: {
        listPropName: 'datas',
        hideSeperator: true,
        location: ListViewLocations.GROUP_PUB_RANKING_USER,
        empty: {containerStyle: {paddingTop: 150}, emptyType: 'EMPTY_CONTRIBUTE', desc: '诺大的学校，居然没人发文'},
        listCellProps: passThrough('from'),
      },
    },
  });

const Section = ({title, onMore, children}: {title: string; onMore: () => void; children: ReactNode}) => (
  <View style={styles.section}>
    <SectionTitleBar title={title} moreEvent={onMore} />
    {children}
  </View>
);

const styles = StyleSheet.create({
  page: {gap: 12, backgroundColor: Colors.bgColor},
  section: {backgroundColor: Colors.white},
});
