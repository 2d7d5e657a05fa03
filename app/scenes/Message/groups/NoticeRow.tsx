import {memo} from 'react';
import {Divider, RightDivider} from '@/app/components/Divider';
import {open} from '@/app/router';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {MessageFields} from '@/packages/messaging/records/Message';
import {LinkedText, NoticeCell, Quote} from '../notices/NoticeCell';
import type {NoticeFacts} from '../notices/notice';
import {jumpNotify} from '../notices/notifyLink';
import {goGroupDetailPage} from './goGroupDetailPage';

interface OfGroup {
  groupId: string;
  title: string;
  SocialType: string;
}

interface NoticeRowProps extends OfGroup {
  message: MessageFields;
  isLast: boolean;
}

/** A notice from a group. */
export const NoticeRow = memo(({message, isLast, ...group}: NoticeRowProps) => {
  const {text = '', attributes} = message;
  const {notifyLink, content}: NoticeFacts = attributes.attrs?.notifyLink ? attributes.attrs : attributes;
  return (
    <NoticeCell
      notice={message}
      onPress={notifyLink && (() => goGroupDetailPage(group))}
      line={isLast ? <Divider /> : <RightDivider />}
    >
      <LinkedText
        parts={(notifyLink ?? [{text}]).map(segment => ({
          text: segment.text,
          open: segment.jumpType && (() => follow(segment, group)),
        }))}
      />
      {notifyLink && <Quote text={content} />}
    </NoticeCell>
  );
});

function follow(segment: LinkSegment, {title, SocialType}: OfGroup) {
  const {jumpType, jumpId} = segment;
  if (!jumpId) return;
  if (jumpType === 'user' || jumpType === 'feed') jumpNotify(segment);
  if (jumpType === 'group') goGroupDetailPage({groupId: jumpId, title, SocialType});
  if (jumpType === 'groupSetting') {
    open('GROUP_SETTING_VIEW', {siteType: SocialType, groupId: jumpId, isGroupAdmin: true});
  }
}
