import {memo} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ActivityPopularLike, ActivityStarArticle} from '@/app/img';
import type {DateInput} from '@/app/services/times';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import type {Author} from '../parts/AuthorView';
import {runWithToast} from '../runWithToast';
import type {ArticleCellProps} from './ArticleFrame';
import {CompactArticle} from './CompactArticle';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    deleteActivityFeed?: (
      params: ActionParams<{feedId: string; groupInfo: {groupId: string; userId: string}}>,
    ) => unknown;
  }

  interface PassedProps {
    /**
     * The articles in the list. "normal": all; "myContribute": the user's own; "hotView": ranked by likes; "proView":
     * ranked by stars.
     */
    rightType?: string;
  }
}

type Article = NonNullable<ArticleCellProps['feed']> & {contributedAt?: DateInput};

interface Row extends ArticleCellProps, Omit<Article, keyof ArticleCellProps> {
  creatorId?: string;
}

function remove({id: feedId, creatorId: userId, operations, passedProps}: Row) {
  if (!feedId || !userId) return;
  showDialog({
    headerText: '小提示',
    bodyText: '确定移除投稿吗',
    confirmText: '确认移除',
    onConfirm: () => {
      const params = {feedId, groupInfo: {groupId: passedProps?.groupId ?? '', userId}};
      runWithToast(operations?.deleteActivityFeed, params, {success: '移除投稿成功', failure: '移除投稿失败'});
    },
  });
}

const sheet = {0: (cell: ArticleCellProps) => remove(cell as Row)};

function authorOf({creator, config, passedProps}: Row): Author {
  const isOwn = passedProps?.rightType === 'myContribute';
  const author = plain<Author & {objectId?: string}>(isOwn ? config?.activeUserInfo : creator) ?? {};
  return {...author, id: author.objectId ?? author.id};
}

/** An article in any list of an activity, not only in its rankings. */
const ActivityRankingCell = memo((row: Row) => {
  const {rightType, isSysAdmin, isGroupOwner} = row.passedProps ?? {};
  const isEntry = rightType === 'normal' || rightType === 'myContribute';
  const article: Article = (isEntry ? row : row.feed) ?? {};
  const {likeDegree = 0, score = 0, comprehensiveScore = 0, contributedAt} = article;
  return (
    <CompactArticle
      cell={{...row, feed: {...article, id: row.id ?? row.feed?.id}, creator: authorOf(row)}}
      pubTime={contributedAt}
      sheet={isSysAdmin || isGroupOwner ? sheet : undefined}
      divider="full"
      aside={
        <>
          {isEntry && (
            <Text style={styles.score}>
              {comprehensiveScore > 0 ? comprehensiveScore.toFixed(1) : 0}
              <Text style={styles.unit}>分</Text>
            </Text>
          )}
          {rightType === 'hotView' && (
            <Figure icon={ActivityPopularLike} text={capped(likeDegree, String(likeDegree))} />
          )}
          {rightType === 'proView' && <Figure icon={ActivityStarArticle} text={capped(score, score.toFixed(1))} />}
        </>
      }
    />
  );
});
export default ActivityRankingCell;

const capped = (value: number, text: string) => (value > 999 ? '999+' : text);

const Figure = ({icon, text}: {icon: ImageSourcePropType; text: string}) => (
  <View style={styles.figure}>
    <Image source={icon} />
    <Text style={styles.text}>{text}</Text>
  </View>
);

const styles = StyleSheet.create({
  score: {fontSize: 24, lineHeight: 32, fontWeight: 'bold', color: Colors.mainTextColor},
  unit: {fontSize: Sizes.font12, fontWeight: 'normal'},
  figure: {flexDirection: 'row', alignItems: 'center', gap: 4},
  text: {fontSize: Sizes.font13, color: Colors.text75},
});
