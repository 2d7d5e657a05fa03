import {StyleSheet, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RowBody} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import type {DateInput} from '@/app/services/times';
import {AuthorView} from '../parts/AuthorView';
import {articleCounts, BottomStatusView} from '../parts/BottomStatusView';
import {FeedTagView} from '../parts/FeedTagView';
import {TitleView} from '../parts/TitleView';
import {type ArticleCellProps, ArticleFrame, type ArticleSheet} from './ArticleFrame';
import {DeletedMark} from './DeletedMark';

interface CompactArticleProps {
  cell: ArticleCellProps;
  pubTime?: DateInput;
  sheet?: ArticleSheet;
}

/** An article in three lines: its author, its title and its counts. */
export function CompactArticle({cell, pubTime, sheet}: CompactArticleProps) {
  const {feed = {}, creator, activeUserId, passedProps} = cell;
  return (
    <ArticleFrame cell={cell} sheet={sheet}>
      <AuthorView
        hideCampus
        avatarStyle={styles.avatar}
        creator={creator}
        anonymousFlag={feed.anonymousFlag}
        activeUserId={activeUserId}
        pubTime={pubTime}
        from={calcuStatFromParam('user', passedProps?.from)}
      />
      <RowBody>
        <View style={styles.titleLine}>
          <View style={styles.title}>
            <FeedTagView feed={feed} />
            <TitleView title={feed.title} lineNumber={1} />
          </View>
          <DeletedMark active={feed.active} />
        </View>
        <BottomStatusView {...articleCounts(feed)} />
      </RowBody>
    </ArticleFrame>
  );
}

const styles = StyleSheet.create({
  avatar: {width: 24, height: 24, borderRadius: 12},
  titleLine: {flexDirection: 'row', alignItems: 'center', marginTop: 10, marginBottom: 6},
  title: {flexShrink: 1, flexDirection: 'row', alignItems: 'center', maxWidth: PAGE_WIDTH - 80},
});
