import {Fragment, useEffect} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Divider} from '@/app/components/Divider';
import {openList} from '@/app/components/lists/generalList';
import {SeeAllSectionHeader, type SeeAllSectionHeaderProps} from '@/app/components/SeeAllSectionHeader';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {decodeEntities} from '@/app/services/HtmlTextUtils';
import {smallImage} from '@/app/services/imageAddresses';
import {plain} from '@/packages/common/plain';
import {FeedListContainer, type FeedListProps} from '@/packages/content/containers/FeedListContainer';
import type {FeedFields} from '@/packages/content/model/records/feed/Feed';

interface ArticleRow {
  feed?: Partial<Pick<FeedFields, 'id' | 'title' | 'abstract' | 'cover'>> & {recommendMsg?: string};
}

interface SectionProps {
  title?: string;
  titleIcon?: SeeAllSectionHeaderProps['icon'];
  /** `rule` and `dataType` are for the whole list that the link opens. */
  rule?: string;
  dataType?: FeedListProps['dataType'];
  limit?: number;
  moreText?: string;
  enterAnalPayload?: AnalyticsPayload;
  analPayload?: AnalyticsPayload;
  from?: Attribution;
  onMoreArrowClicked?: () => void;
  /** `datas` and `fetchDatas` come from the container. */
  datas?: unknown;
  fetchDatas?: (params: any) => unknown;
}

const openRanking = ({title = '', rule, dataType = 'rankFeed'}: SectionProps) =>
  openList({
    title,
    Container: FeedListContainer,
    listConfig: {
      rule,
      dataType,
      pageConfig: {
        listPropName: 'datas',
        location: ListViewLocations.ARTICLE_RANKING_DETAIL,
        empty: {emptyType: 'EMPTY_LIST', desc: '还未发布任何作品'},
      },
    },
  });

/** The first articles of a list, with a link to all of them. */
export function RankArticleListSection(props: SectionProps) {
  const {datas, limit, fetchDatas, from, analPayload} = props;
  // biome-ignore lint/correctness/useExhaustiveDependencies: fetch only once
  useEffect(() => {
    // if the request fails, the placeholder stays
    Promise.resolve(fetchDatas?.({count: limit})).catch(() => undefined);
  }, []);
  const rows = (plain<ArticleRow[]>(datas) ?? []).slice(0, limit);
  return (
    <View style={styles.section}>
      <SeeAllSectionHeader
        title={props.title}
        icon={props.titleIcon}
        showRight
        rightText={props.moreText || '更多排行'}
        analPayload={props.enterAnalPayload}
        onMoreArrowClicked={props.onMoreArrowClicked ?? (() => openRanking(props))}
      />
      <View style={styles.rows}>
        <Divider />
        {rows.map(({feed = {}}, index) => (
          <Fragment key={feed.id ?? index}>
            {index > 0 && <Divider />}
            <RankArticleItem feed={feed} from={from} analPayload={analPayload} />
          </Fragment>
        ))}
        {!rows.length && <RankArticlePlaceholder />}
      </View>
    </View>
  );
}

interface RankArticleItemProps extends Pick<SectionProps, 'from' | 'analPayload'> {
  feed: NonNullable<ArticleRow['feed']>;
}

function RankArticleItem({feed, from, analPayload}: RankArticleItemProps) {
  const {id: feedId = '', title = '', recommendMsg, abstract, cover} = feed;
  return (
    <TouchButton
      changeUnderlayColor
      underlayColor={Colors.bgColorF5}
      analPayload={analPayload}
      onPress={() => open('FEED_DETAIL', {feedType: 'article', feedId, from: calcuStatFromParam('feed', from)})}
      style={styles.row}
    >
      <View style={[styles.texts, cover ? styles.besideCover : undefined]}>
        <Text numberOfLines={1} style={styles.title}>
          {title.trim()}
        </Text>
        <Text numberOfLines={2} style={styles.text}>
          {(recommendMsg || decodeEntities(abstract)).trim()}
        </Text>
      </View>
      <CacheImage uri={cover && smallImage(cover, COVER, COVER)} style={styles.cover} />
    </TouchButton>
  );
}

const RankArticlePlaceholder = () => (
  <View style={styles.row}>
    <View style={[styles.texts, styles.besideCover]}>
      <Text numberOfLines={1} style={[styles.title, styles.bar]}>
        {'这是测试标题'.repeat(5)}
      </Text>
      <Text numberOfLines={2} style={[styles.text, styles.bar]}>
        {'这是测试内容'.repeat(14)}
      </Text>
    </View>
    <View style={[styles.cover, styles.bar]} />
  </View>
);

const COVER = 66;

const styles = StyleSheet.create({
  section: {backgroundColor: Colors.white},
  rows: {marginLeft: 15},
  row: {flexDirection: 'row', paddingVertical: 12, paddingRight: 15},
  texts: {flex: 1, minHeight: COVER, marginRight: 15, gap: 5},
  besideCover: {marginRight: 24},
  title: {fontSize: Sizes.font16, lineHeight: 22, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {fontSize: Sizes.font13, lineHeight: 19, color: Colors.text75},
  cover: {width: COVER, height: COVER, borderRadius: 4},
  bar: {color: Colors.bgColor, backgroundColor: Colors.bgColor},
});
