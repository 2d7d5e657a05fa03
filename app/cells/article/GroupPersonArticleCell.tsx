import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {ANONYMOUS_NICK_NAME} from '@/app/constants/userTypes';
import {AuthorView, type AuthorViewProps} from '../parts/AuthorView';
import {FeedTagView} from '../parts/FeedTagView';
import {ArticleCard} from './ArticleCard';
import {
  authorInGroup,
  type GroupArticle,
  handlerIfManager,
  openManagerSheet,
  removeFromGroup,
  stickMenuEntry,
  timeOf,
} from './groupArticles';

export const GroupPersonAuthorLine = (props: AuthorViewProps) => <AuthorView isTimeBelow {...props} />;

const remove = (row: GroupArticle) => removeFromGroup(row, '确定要从专栏中移除该文章吗');

/** An article of a column in which only its editors publish. */
const GroupPersonArticleCell = memo((row: GroupArticle) => {
  const {feed, isSticked, config, passedProps} = row;
  if (!feed?.id) return null;
  return (
    <ArticleCard
      cell={row}
      header={
        <View style={styles.line}>
          <GroupPersonAuthorLine
            creator={feed.anonymousFlag ? {nickname: ANONYMOUS_NICK_NAME} : authorInGroup(row)}
            pubTime={timeOf(row)}
            activeUserId={config?.activeUserId}
            from={calcuStatFromParam('user', passedProps?.from)}
            style={styles.line}
          />
          {isSticked && <FeedTagView specialTagTypes={['top']} />}
        </View>
      }
      tags={{isSingle: false}}
      titleLines={2}
      abstractLines={2}
      isCountedByIcons
      onLongPress={handlerIfManager(row, () => openManagerSheet(row, [stickMenuEntry(row), ['移除该文章', remove]]))}
      below={!passedProps?.isLastRow && <View style={styles.band} />}
      divider="none"
    />
  );
});
export default GroupPersonArticleCell;

const styles = StyleSheet.create({
  line: {flex: 1},
  band: {height: 12, backgroundColor: Colors.bgColor},
});
