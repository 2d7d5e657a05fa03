import {memo} from 'react';
import {StyleSheet} from 'react-native';
import {CommentsUnder, type CommentsUnderProps} from '../../Comment/CommentsUnder';
import {TalkHeader} from '../../Comment/TalkSection';

interface ActivityCommentListProps extends Omit<CommentsUnderProps, 'from' | 'header' | 'reload'> {
  commentCount?: number;
  leaveMessage: () => void;
  reloadComments: (feedId: string) => void;
}

const FROM = {source: 'activityDetail', subSource: 'comment', objectId: ''};
const ANAL_PAYLOAD = {code: 60211, event: '活动详情-发表留言'};

/** The messages under an activity. */
export const ActivityCommentList = memo(
  ({commentCount = 0, leaveMessage, reloadComments, ...props}: ActivityCommentListProps) => (
    <CommentsUnder
      {...props}
      from={FROM}
      reload={() => reloadComments(props.feedId)}
      header={
        <TalkHeader
          text={commentCount > 0 ? `全部留言（共${commentCount}条）` : '全部留言'}
          button={{text: '写留言', analPayload: ANAL_PAYLOAD, onPress: leaveMessage, isFilled: true}}
          style={styles.header}
        />
      }
    />
  ),
);

const styles = StyleSheet.create({header: {minHeight: 46}});
