import type {ReactNode} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RowBody} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {smallImage} from '@/app/services/imageAddresses';
import type {DateInput} from '@/app/services/times';
import {AuthorView, type AuthorViewProps} from '../parts/AuthorView';
import {articleCounts} from '../parts/BottomStatusView';
import {FeedTagView, type FeedTagViewProps} from '../parts/FeedTagView';
import {LabelCountPairs} from '../parts/LabelCountPairs';
import {TitleView} from '../parts/TitleView';
import {type ArticleCellProps, ArticleFrame, type ArticleSheet} from './ArticleFrame';

interface ArticleCardProps {
  cell: ArticleCellProps;
  pubTime?: DateInput;
  sheet?: ArticleSheet;
  tags?: Omit<FeedTagViewProps, 'feed'>;
  author?: Partial<AuthorViewProps>;
  /** Between the text and the counts. */
  children?: ReactNode;
}

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = (WIDTH / 345) * 159;

/** An article with a wide cover and its abstract. */
export function ArticleCard({cell, pubTime, sheet, tags, author, children}: ArticleCardProps) {
  const {feed = {}, creator, activeUserId, passedProps} = cell;
  const {cover, active, abstract} = feed;
  const {readCount, likeDegree, commentCount} = articleCounts(feed);
  return (
    <ArticleFrame cell={cell} sheet={sheet}>
      <AuthorView
        creator={creator}
        anonymousFlag={feed.anonymousFlag}
        activeUserId={activeUserId}
        pubTime={pubTime || feed.pubTime}
        from={calcuStatFromParam('user', passedProps?.from)}
        {...author}
      />
      <RowBody>
        {Boolean(cover) && <CacheImage uri={smallImage(cover, WIDTH, HEIGHT)} style={styles.cover} />}
        <View style={[styles.title, Boolean(cover) && styles.belowCover]}>
          <FeedTagView feed={feed} style={styles.tag} fontStyle={styles.tagText} {...tags} />
          <TitleView title={feed.title} lineNumber={1} />
        </View>
        {active === 1 ? (
          Boolean(abstract) && <Text style={styles.abstract}>{abstract}</Text>
        ) : (
          <View style={styles.deleted}>
            <Text style={styles.deletedText}>抱歉，此文章已被删除</Text>
          </View>
        )}
        {children}
        <LabelCountPairs
          labelCntPairs={[
            {label: '阅读', count: readCount},
            {label: '喜欢度', count: likeDegree},
            {label: '点评和评论', count: commentCount},
          ]}
        />
      </RowBody>
    </ArticleFrame>
  );
}

const styles = StyleSheet.create({
  cover: {width: WIDTH, height: HEIGHT, marginTop: 16, borderRadius: 4, backgroundColor: Colors.bgF2},
  title: {flexDirection: 'row', alignItems: 'center', marginTop: 16},
  belowCover: {marginTop: 20},
  tag: {minHeight: 19},
  tagText: {fontSize: Sizes.font12, lineHeight: 17},
  abstract: {marginVertical: 10, fontSize: Sizes.font14, lineHeight: 22, color: Colors.text75},
  deleted: {
    minHeight: 40,
    marginVertical: 10,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.bgF8,
  },
  deletedText: {fontSize: Sizes.font13, color: Colors.text75},
});
