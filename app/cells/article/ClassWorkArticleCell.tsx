import {memo} from 'react';
import {StyleSheet, Text} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {DateInput} from '@/app/services/times';
import {plain} from '@/packages/common/plain';
import type {Author} from '../parts/AuthorView';
import type {ArticleCellProps, ArticleSheetActions} from './ArticleFrame';
import {CompactArticle} from './CompactArticle';
import {openPublicPublish} from './ownArticles';

declare module '@/app/components/lists/cell' {
  interface PassedProps {
    /** "useCreator" in lists with the homework of many students. Otherwise the signed-in user is the author. */
    authType?: string;
    /** The signed-in user's name in the class. */
    penName?: string;
    showMark?: boolean;
  }
}

interface Row extends Omit<ArticleCellProps, 'feed'> {
  feed?: ArticleCellProps['feed'] & {penName?: string};
  metadata?: {markup?: number; score?: number};
  /** When the homework was handed in. */
  createdAt?: DateInput;
}

const grades = ['', 'model', 'excellent', 'benchmarking', 'goog'];

export const homeworkMarkTags = (markup = 0) => (grades[markup] ? [grades[markup]] : []);

function setPublic({feed = {}}: ArticleCellProps) {
  const {id: feedId = '', privacy, tags, ctrbTags} = feed;
  if (!privacy) return showToast({text: '作业已公开发布'});
  openPublicPublish(feed, {
    successCallback: ({point = 0}: {point?: number} = {}) => {
      showToast({text: `已将作业设为公开作品！${point > 0 ? `积分+${point}` : ''}`, type: 'success'});
      open('FEED_DETAIL', {type: 'replace', feedType: 'article', feedId, tags, ctrbTags});
    },
    failCallback: () => showToast({text: '将作业设为公开作品失败'}),
  });
}

const sheet: ArticleSheetActions = {0: setPublic};

function authorOf({feed, creator, config, passedProps}: Row): Author {
  const isOthers = passedProps?.authType === 'useCreator';
  const {objectId, ...author} = (plain(isOthers ? creator : config?.activeUserInfo) ?? {}) as Author & {
    objectId?: string;
  };
  const penName = isOthers ? feed?.penName : passedProps?.penName;
  return {...author, id: objectId ?? author.id, nickname: penName || author.nickname};
}

const ClassWorkArticleCell = memo((row: Row) => {
  const {metadata = {}, createdAt, config, passedProps} = row;
  const score = Number(metadata.score);
  return (
    <CompactArticle
      cell={{...row, creator: authorOf(row), activeUserId: config?.activeUserId}}
      pubTime={createdAt}
      sheet={sheet}
      tags={{specialTagTypes: passedProps?.showMark ? homeworkMarkTags(metadata.markup) : []}}
      divider="full"
      aside={
        score > 0 && (
          <Text style={styles.score}>
            {score.toFixed(1)}
            <Text style={styles.unit}>分</Text>
          </Text>
        )
      }
    />
  );
});
export default ClassWorkArticleCell;

const styles = StyleSheet.create({
  score: {fontSize: 28, lineHeight: 36, color: Colors.red},
  unit: {fontSize: Sizes.font12},
});
