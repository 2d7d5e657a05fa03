import type {ReactNode} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {Colors, Sizes} from '@/app/constants/Theme';
import {picture} from '@/app/img/picture';
import {checkBlankSpace, collapseEmptyLines} from '@/app/services/CommonUtils';
import {parseTimeForMsg} from '@/app/services/times';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import {factsOf, type Notice} from './notice';
import {jumpNotify, noticeAttribution} from './notifyLink';

const quotationMark = picture(require('../img/notice_quote.png'));

interface NoticeCellProps {
  notice: Notice;
  /**
   * If set, the notice shows its sender's avatar, and the time below the text instead of above it. Without an avatar,
   * "byGender" shows a default picture for the sender's gender, "general" the same picture for everybody.
   */
  sender?: 'byGender' | 'general';
  ground?: string;
  onPress?: () => void;
  /** The divider below the row. */
  line?: ReactNode;
  children: ReactNode;
}

/** The common layout of all notices. */
export function NoticeCell({notice, sender, ground, onPress, line, children}: NoticeCellProps) {
  const {userId, avatar, gender} = factsOf(notice);
  const time = (
    <RowBody label={onPress && notice.text}>
      <Text style={styles.time}>{parseTimeForMsg(notice.timestamp)}</Text>
    </RowBody>
  );
  const content = (
    <>
      {sender && (
        <RoundAvatar
          isUser={sender === 'byGender'}
          person={{id: userId, avatar, gender}}
          size={32}
          viewProfileEnabled
          from={noticeAttribution('user')}
        />
      )}
      <View style={styles.content}>
        {!sender && time}
        {children}
        {sender && time}
      </View>
    </>
  );
  return (
    <View style={[styles.ground, ground !== undefined && {backgroundColor: ground}]}>
      {onPress ? (
        <TouchRow changeUnderlayColor onPress={onPress} style={styles.row}>
          {content}
        </TouchRow>
      ) : (
        // screen readers would also announce the links in a disabled row as disabled
        <View style={styles.row}>{content}</View>
      )}
      {line}
    </View>
  );
}

export const dividerUnlessLast = (isLastLine: boolean) => !isLastLine && <RightDivider />;

interface Part {
  text: string;
  open?: () => void;
}

export const LinkedText = ({parts}: {parts: Part[]}) => (
  <Text style={styles.text}>
    {parts.map(({text, open}, index) =>
      open ? (
        <Text key={index} style={styles.link} onPress={open} accessibilityRole="link">
          {text}
        </Text>
      ) : (
        text
      ),
    )}
  </Text>
);

export const SegmentLine = ({segments}: {segments: LinkSegment[]}) => (
  <LinkedText
    parts={segments.map(segment => ({
      text: segment.text,
      open: segment.jumpType && (() => jumpNotify(segment)),
    }))}
  />
);

/** Quotes what a user has written. A blank text shows nothing, unless `isAlways` is set. */
export const Quote = ({text = '', isAlways}: {text?: string; isAlways?: boolean}) =>
  isAlways || !checkBlankSpace(text) ? (
    <View style={styles.quote}>
      <Image source={quotationMark} style={styles.mark} />
      <Text style={styles.quoted}>{collapseEmptyLines(text)}</Text>
    </View>
  ) : null;

const styles = StyleSheet.create({
  ground: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', gap: 10, paddingHorizontal: 15, paddingVertical: 14},
  content: {flex: 1, gap: 6},
  time: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  text: {fontSize: Sizes.font14, lineHeight: 21, color: Colors.text75},
  link: {color: Colors.text81f0},
  quote: {flexDirection: 'row', gap: 6},
  mark: {marginTop: 4},
  // lets long URLs wrap
  quoted: {flex: 1, minWidth: 0, fontSize: Sizes.font14, lineHeight: 21, color: Colors.text21},
});
