import {memo, useEffect, useState} from 'react';
import {Image, StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {Colors} from '@/app/constants/Theme';
import {YellowStar} from '@/app/img';
import {open} from '@/app/router';
import {getNumFromString} from '@/app/services/CommonUtils';
import {redirect} from '@/app/services/LinkRouter';
import {splitAtUrls} from '@/app/services/splitAtUrls';
import {notifyStaticLikeType} from '@/packages/messaging/MessengerConstants';
import type {localAddUserList} from '@/packages/user/actions/users';
import {dividerUnlessLast, LinkedText, NoticeCell, Quote, SegmentLine} from './NoticeCell';
import {articleLink, factsOf, type Notice, senderLink, toSegments} from './notice';
import {commentNoticeOpener, likeNoticeOpener, reviewNoticeOpener, statusNoticeOpener} from './noticeOpeners';

export interface NotifyCellProps extends Notice {
  isLastLine: boolean;
  /** The notice is unread, and has a coloured background. */
  isShowBlue?: boolean;
  backgroundColor?: string;
  /** An announcement in plain text, in which URLs become links. */
  isBroadcast?: boolean;
  likeType?: number;
  localAddUserList?: (...given: Parameters<typeof localAddUserList>) => unknown;
}

export const BroadcastNotifyCell = memo(({isBroadcast, isLastLine, ...notice}: NotifyCellProps) => {
  const {notifyLink} = factsOf(notice);
  const {text = ''} = notice;
  if (isBroadcast) {
    const parts = splitAtUrls(text).map(part => ({
      text: part.text,
      open: part.isAddress ? () => redirect(part.text, 'wexa', true) : undefined,
    }));
    return (
      <NoticeCell notice={notice} line={isLastLine ? <Divider /> : dividerUnlessLast(isLastLine)}>
        <LinkedText parts={parts} />
      </NoticeCell>
    );
  }
  return (
    <NoticeCell notice={notice} line={dividerUnlessLast(isLastLine)}>
      <SegmentLine segments={notifyLink ?? toSegments(text)} />
    </NoticeCell>
  );
});

export const FavNotifyCell = memo(({isLastLine, ...notice}: NotifyCellProps) => {
  const facts = factsOf(notice);
  const segments = facts.notifyLink ?? toSegments(senderLink(facts), '收藏了你的文章《', articleLink(facts), '》');
  return (
    <NoticeCell notice={notice} sender="byGender" line={dividerUnlessLast(isLastLine)}>
      <SegmentLine segments={segments} />
    </NoticeCell>
  );
});

const NAMELESS = '没有名字你是要上天吗';

export const FollowNotifyCell = memo(({isLastLine, ...notice}: NotifyCellProps) => {
  const {userId, nickname} = factsOf(notice);
  return (
    <NoticeCell notice={notice} line={dividerUnlessLast(isLastLine)}>
      <SegmentLine segments={toSegments(senderLink({userId, nickname: nickname || NAMELESS}), '关注了你')} />
    </NoticeCell>
  );
});

export const LikeNotifyCell = memo(({isLastLine, likeType, ...notice}: NotifyCellProps) => {
  const facts = factsOf(notice);
  const {notifyLink, content, giftName = '', point = ''} = facts;
  if (notifyLink) {
    return (
      <NoticeCell
        notice={notice}
        sender="byGender"
        onPress={likeNoticeOpener(facts)}
        line={dividerUnlessLast(isLastLine)}
      >
        <SegmentLine segments={notifyLink} />
        <Quote text={content} />
      </NoticeCell>
    );
  }
  const isGift = likeType === notifyStaticLikeType.DELUXE_LIKE;
  const gift = ['》', '送来了', `${giftName} `, ' 文章喜欢度', `${point}`];
  return (
    <NoticeCell notice={notice} sender="byGender" line={isGift && dividerUnlessLast(isLastLine)}>
      <SegmentLine
        segments={
          isGift
            ? toSegments(senderLink(facts), '给你的文章《', articleLink(facts), ...gift)
            : toSegments(notice.text ?? '')
        }
      />
    </NoticeCell>
  );
});

/** Tells an editor that an article was reported for breaking the rules. */
export const RatoutNotifyCell = memo(({isLastLine, ...notice}: NotifyCellProps) => {
  const facts = factsOf(notice);
  const {notifyLink, reportId, typeLabel = '', reason} = facts;
  const openReport = () => reportId && open('REPORT_DETAIL', {notifyLink, createdAt: notice.timestamp, reportId});
  const segments = notifyLink
    ? toSegments(...notifyLink, ` ${typeLabel}`)
    : toSegments('文章 《', articleLink(facts), '》因违反用户协议条例中的', typeLabel, '被举报，请及时处理。');
  return (
    <NoticeCell
      notice={notice}
      onPress={notifyLink && reportId ? openReport : undefined}
      line={dividerUnlessLast(isLastLine)}
    >
      <SegmentLine segments={segments} />
      <Quote text={reason} />
    </NoticeCell>
  );
});

/** Unread notices have a coloured background. A tap removes it, except on notices without `notifyLink`. */
function useTint({isShowBlue, backgroundColor}: NotifyCellProps, hasLinks: boolean, open?: () => void) {
  const [isTouched, setTouched] = useState(false);
  const press = () => {
    setTouched(true);
    open?.();
  };
  const isTinted = !hasLinks || (isShowBlue && !isTouched);
  return {ground: isTinted ? backgroundColor : Colors.white, onPress: open && press};
}

export const CommentNotifyCell = memo((props: NotifyCellProps) => {
  const facts = factsOf(props);
  const {notifyLink, content} = facts;
  const tint = useTint(props, Boolean(notifyLink), commentNoticeOpener(facts));
  const segments =
    notifyLink ?? toSegments(senderLink(facts), '在文章', '《', articleLink(facts, ' '), '》中', '评论了你');
  return (
    <NoticeCell notice={props} sender="byGender" {...tint} line={dividerUnlessLast(props.isLastLine)}>
      <SegmentLine segments={segments} />
      <Quote text={content} isAlways={!notifyLink} />
    </NoticeCell>
  );
});

export const ReviewNotifyCell = memo((props: NotifyCellProps) => {
  const facts = factsOf(props);
  const {notifyLink, content, reviewScore, userId: id, nickname} = facts;
  const tint = useTint(props, Boolean(notifyLink), reviewNoticeOpener(facts));
  const {localAddUserList} = props;
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once for each row
  useEffect(() => {
    if (id) localAddUserList?.({userList: [{user: {id, nickname}}]});
  }, []);
  const segments = notifyLink ?? toSegments(senderLink(facts), '点评了你的文章《', articleLink(facts, ' '), '》 ');
  const stars = getNumFromString(reviewScore) || 0;
  return (
    <NoticeCell
      notice={props}
      sender={notifyLink ? 'byGender' : 'general'}
      {...tint}
      line={dividerUnlessLast(props.isLastLine)}
    >
      <SegmentLine segments={segments} />
      {stars > 0 && (
        <View style={styles.stars} accessible accessibilityLabel={`${stars}星`}>
          {Array.from({length: stars}, (_, index) => (
            <Image key={index} source={YellowStar} />
          ))}
        </View>
      )}
      <Quote text={content} />
    </NoticeCell>
  );
});

/** A notice about a timeline entry (`status`), or about a comment or review that concerns the user. */
export const StatusNotifyCell = memo(({isLastLine, ...notice}: NotifyCellProps) => {
  const facts = factsOf(notice);
  const {notifyLink} = facts;
  return (
    <NoticeCell notice={notice} onPress={notifyLink && statusNoticeOpener(facts)} line={dividerUnlessLast(isLastLine)}>
      {notifyLink && <SegmentLine segments={notifyLink} />}
    </NoticeCell>
  );
});

const styles = StyleSheet.create({
  stars: {flexDirection: 'row', gap: 3},
});
