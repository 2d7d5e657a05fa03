import type {ReactNode} from 'react';
import {type StyleProp, StyleSheet, Text, type TextStyle, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RowBody} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {decodeEntities} from '@/app/services/HtmlTextUtils';
import {smallImage} from '@/app/services/imageAddresses';
import type {DateInput} from '@/app/services/times';
import {AuthorView, type AuthorViewProps} from '../parts/AuthorView';
import {articleCounts, BottomStatusView} from '../parts/BottomStatusView';
import {FeedTagView, type FeedTagViewProps} from '../parts/FeedTagView';
import {LabelCountPairs} from '../parts/LabelCountPairs';
import {TitleView} from '../parts/TitleView';
import {ArticleFrame, type ArticleFrameProps} from './ArticleFrame';

interface ArticleCardProps extends Omit<ArticleFrameProps, 'children'> {
  pubTime?: DateInput;
  /** 0 shows the whole title. */
  titleLines?: number;
  titleStyle?: StyleProp<TextStyle>;
  abstractLines?: number;
  tags?: Omit<FeedTagViewProps, 'feed'>;
  author?: Partial<AuthorViewProps>;
  /** Replaces the author's line. */
  header?: ReactNode;
  isCountedByIcons?: boolean;
}

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = (WIDTH / 345) * 159;

/** An article with a wide cover and its abstract. */
export function ArticleCard({pubTime, tags, author, header, ...look}: ArticleCardProps) {
  const {titleLines = 1, titleStyle, abstractLines, isCountedByIcons, ...frame} = look;
  const {feed = {}, creator, activeUserId, passedProps} = frame.cell;
  const {cover, active, abstract} = feed;
  const counts = articleCounts(feed);
  return (
    <ArticleFrame {...frame}>
      {header ?? (
        <AuthorView
          creator={creator}
          anonymousFlag={feed.anonymousFlag}
          activeUserId={activeUserId}
          pubTime={pubTime || feed.pubTime}
          from={calcuStatFromParam('user', passedProps?.from)}
          {...author}
        />
      )}
      <RowBody>
        {Boolean(cover) && <CacheImage uri={smallImage(cover, WIDTH, HEIGHT)} style={styles.cover} />}
        <View style={[styles.title, Boolean(cover) && styles.belowCover]}>
          <FeedTagView feed={feed} style={styles.tag} fontStyle={styles.tagText} {...tags} />
          <TitleView title={feed.title} lineNumber={titleLines} style={titleStyle} />
        </View>
        {active === 1 ? (
          Boolean(abstract) && (
            <Text numberOfLines={abstractLines} style={styles.abstract}>
              {decodeEntities(abstract)}
            </Text>
          )
        ) : (
          <View style={styles.deleted}>
            <Text style={styles.deletedText}>抱歉，此文章已被删除</Text>
          </View>
        )}
        {isCountedByIcons ? (
          <BottomStatusView {...counts} />
        ) : (
          <LabelCountPairs
            labelCntPairs={[
              {label: '阅读', count: counts.readCount},
              {label: '喜欢度', count: counts.likeDegree},
              {label: '点评和评论', count: counts.commentCount},
            ]}
          />
        )}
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
