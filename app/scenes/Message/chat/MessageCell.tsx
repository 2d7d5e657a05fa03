import type {ReactNode} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {picture} from '@/app/img/picture';
import {prefetchPictures} from '@/app/platform/prefetchPictures';
import {blockPresses} from '@/app/router/PressGuard';
import {msgStatus} from '@/packages/messaging/MessengerConstants';
import type {MessageFields} from '@/packages/messaging/records/Message';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import type {OutgoingMessage} from './ChatInputBar';
import {fileNameOf} from './MediaFileUtils';

export interface CellProps {
  message: MessageFields;
  timestamp?: string;
  showTimestamp: boolean;
  selfInfo: UserInfoFields;
  otherInfo: UserInfoFields;
  onSubmitMessage: (payload: OutgoingMessage) => void;
  onMediaSaved?: (saved: {messageId: string; localUri: string}) => void;
}

export const isOwn = ({message, selfInfo}: Pick<CellProps, 'message' | 'selfInfo'>) => message.from === selfInfo.id;

interface MessageCellProps extends CellProps {
  children: ReactNode;
}

/** The payload to send a failed message again, with its file. */
export function payloadToResend({id: msgId, type = 0, text = '', attributes}: MessageFields): OutgoingMessage {
  const {localUri, duration} = attributes;
  if (!localUri) return {msgId, type, text};
  const file = {uri: localUri, fileName: fileNameOf(localUri), duration};
  return {msgId, type, text, ...file, attributes: {localUri, duration}};
}

/** A message beside the avatar of its sender. The user's own messages are on the right. */
export function MessageCell({children, ...props}: MessageCellProps) {
  const {message, timestamp, showTimestamp, selfInfo, otherInfo, onSubmitMessage} = props;
  const own = isOwn(props);
  return (
    <View>
      <MessageTimeLabel time={timestamp} isShow={showTimestamp} />
      <View style={[styles.row, own && styles.own]}>
        <RoundAvatar person={own ? selfInfo : otherInfo} size={36} viewProfileEnabled />
        <View style={styles.content}>{children}</View>
        {own && (
          <MessageSendStatus status={message.status} onResend={() => onSubmitMessage(payloadToResend(message))} />
        )}
      </View>
    </View>
  );
}

const MessageTimeLabel = ({time = '', isShow = true}: {time?: string; isShow?: boolean}) =>
  isShow && time ? <Text style={styles.time}>{time}</Text> : null;

const sendingIcon = picture(require('../img/message_sending.png'));
const resendIcon = picture(require('../img/message_resend.png'));
prefetchPictures(sendingIcon, resendIcon);
const FAILED: unknown[] = [msgStatus.MSG_SEND_FAILED, msgStatus.MSG_UPLOAD_FAILED];

function MessageSendStatus({status, onResend}: {status?: number; onResend: () => void}) {
  if (status === msgStatus.MSG_CREATED) {
    return <Image source={sendingIcon} accessibilityLabel="发送中" style={styles.underWay} />;
  }
  if (!FAILED.includes(status)) return null;
  const press = () => {
    onResend();
    // the next failed message moves up: the second tap of a double tap must not resend it too
    blockPresses();
  };
  return (
    <TouchButton changeOpacity onPress={press} hitSlop={10} accessibilityLabel="重新发送">
      <Image source={resendIcon} style={styles.sendAgain} />
    </TouchButton>
  );
}

export const BUBBLE_MAX_WIDTH = PAGE_WIDTH * 0.6;

export const bubbleStyles = StyleSheet.create({
  own: {backgroundColor: Colors.text7FB, borderColor: Colors.text7FB},
  other: {backgroundColor: Colors.white, borderColor: Colors.BrColor},
  ground: {maxWidth: BUBBLE_MAX_WIDTH, borderWidth: StyleSheet.hairlineWidth, borderRadius: 8},
});

const styles = StyleSheet.create({
  time: {
    marginTop: 14,
    marginBottom: 2,
    textAlign: 'center',
    fontSize: Sizes.font12,
    color: Colors.text96,
  },
  row: {flexDirection: 'row', alignItems: 'flex-start', paddingHorizontal: 12, paddingTop: 12},
  own: {flexDirection: 'row-reverse'},
  content: {marginHorizontal: 8},
  // in browsers a picture that failed to load has no size of its own
  underWay: {width: 18, height: 18},
  sendAgain: {width: 23, height: 23},
});
