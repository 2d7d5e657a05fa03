import {memo} from 'react';
import {StyleSheet} from 'react-native';
import {ArticleComments, type ArticleCommentsProps} from '../../Comment/ArticleComments';
import {DiscussionHeader} from '../../Comment/DiscussionSection';

interface ActivityCommentListProps extends Omit<ArticleCommentsProps, 'from' | 'header' | 'reload'> {
  commentCount?: number;
  leaveMessage: () => void;
  reloadComments: (feedId: string) => void;
}

const FROM = {source: 'activityDetail', subSource: 'comment', objectId: ''};
const ANAL_PAYLOAD = {code: 60211, event: '活动详情-发表留言'};

export const ActivityCommentList = memo(
  ({commentCount = 0, leaveMessage, reloadComments, ...props}: ActivityCommentListProps) => (
    <ArticleComments
      {...props}
      from={FROM}
      reload={() => reloadComments(props.feedId)}
      header={
        <DiscussionHeader
          text={commentCount > 0 ? `全部留言（共${commentCount}条）` : '全部留言'}
          button={{text: '写留言', analPayload: ANAL_PAYLOAD, onPress: leaveMessage, isFilled: true}}
          style={styles.header}
        />
      }
    />
  ),
);

const styles = StyleSheet.create({header: {minHeight: 46}});
