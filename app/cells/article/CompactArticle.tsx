import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RowBody} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import type {DateInput} from '@/app/services/times';
import {CompactAuthor} from '../parts/AuthorView';
import {articleCounts, BottomStatusView} from '../parts/BottomStatusView';
import {FeedTagView, type FeedTagViewProps} from '../parts/FeedTagView';
import {TitleView} from '../parts/TitleView';
import {ArticleFrame, type ArticleFrameProps} from './ArticleFrame';
import {DeletedMark} from './DeletedMark';

interface CompactArticleProps extends Omit<ArticleFrameProps, 'children'> {
  pubTime?: DateInput;
  tags?: Omit<FeedTagViewProps, 'feed'>;
  counts?: ReturnType<typeof articleCounts>;
  /** Shown to the right of the texts: a button or a score. */
  aside?: ReactNode;
}

/** An article in three lines: its author, its title and its counts. */
export function CompactArticle({pubTime, tags, counts, aside, ...frame}: CompactArticleProps) {
  const {feed = {}, creator, activeUserId, passedProps} = frame.cell;
  const texts = (
    <>
      <CompactAuthor
        creator={creator}
        anonymousFlag={feed.anonymousFlag}
        activeUserId={activeUserId}
        pubTime={pubTime}
        from={calcuStatFromParam('user', passedProps?.from)}
      />
      <RowBody>
        <View style={styles.titleLine}>
          <View style={styles.title}>
            <FeedTagView feed={feed} {...tags} />
            <TitleView title={feed.title || feed.abstract} lineNumber={1} />
          </View>
          <DeletedMark active={feed.active} />
        </View>
        <BottomStatusView {...(counts ?? articleCounts(feed))} />
      </RowBody>
    </>
  );
  return (
    <ArticleFrame {...frame}>
      {aside ? (
        <View style={styles.sides}>
          <View style={styles.texts}>{texts}</View>
          {aside}
        </View>
      ) : (
        texts
      )}
    </ArticleFrame>
  );
}

const styles = StyleSheet.create({
  sides: {flexDirection: 'row', alignItems: 'center', gap: 15},
  texts: {flex: 1},
  titleLine: {flexDirection: 'row', alignItems: 'center', marginTop: 10, marginBottom: 6},
  title: {flexShrink: 1, flexDirection: 'row', alignItems: 'center', maxWidth: PAGE_WIDTH - 80},
});
