import {memo, useEffect} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {outcome} from '@/packages/common/outcome';
import type {ConvListProvidedProps} from '@/packages/messaging/containers/messageContainers';
import type {ConversationRow} from '@/packages/messaging/selectors/conversations';
import {SwipeActionRow} from './SwipeActionRow';
import UnreadBadge, {BADGE_HEIGHT} from './UnreadBadge';

interface ConversationCellProps
  extends ConversationRow,
    Pick<
      ConvListProvidedProps,
      'connectionNumber' | 'fetchUserBasicInfo' | 'loadConversationMsgs' | 'deleteLocalConversation'
    > {
  onPress: (conversationId: string, title: string | undefined, others: unknown[]) => void;
  lastCell: boolean;
  /** When the last message was sent, as text. */
  time: string;
}

const DELETE_WIDTH = 68;

/** A private chat with its last message. Swiping it to the left shows a button that removes it from the list. */
export const ConversationCell = memo((props: ConversationCellProps) => {
  const {conv, otherUserList, lastCell, time, onPress, deleteLocalConversation} = props;
  const {state, reload} = useFreshRow(props);
  const [partner] = otherUserList;
  const {nickname} = partner;
  const isNameless = !nickname && state === 'failed';
  const lastText = conv.lastMessage?.message?.text?.replace(/[ \n]/g, '');

  const content = () => (
    <TouchRow
      key="content"
      changeUnderlayColor
      onPress={isNameless ? reload : () => onPress(conv.id, nickname, otherUserList)}
      style={styles.row}
    >
      <RoundAvatar person={partner} size={48} viewProfileEnabled />
      <RowBody style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {isNameless ? '点击重新加载' : nickname}
        </Text>
        <Text numberOfLines={1} style={styles.said}>
          {lastText}
        </Text>
      </RowBody>
      <View style={styles.side}>
        <Text style={styles.time}>{time}</Text>
        {conv.unreadCount ? <UnreadBadge unreadCnt={conv.unreadCount} /> : <View style={styles.noBadge} />}
      </View>
    </TouchRow>
  );
  const deleteChat = () => deleteLocalConversation({convId: conv.id});
  const remove = () => (
    <TouchButton key="remove" onPress={deleteChat} style={styles.remove}>
      <Text style={styles.removeText}>删除</Text>
    </TouchButton>
  );

  return (
    <View style={styles.ground}>
      <SwipeActionRow items={[content, remove]} deleteViewWidth={DELETE_WIDTH} />
      {lastCell ? <Divider /> : <RightDivider />}
    </View>
  );
});

/** Reloads the data of the chat partner, and the messages if they were loaded before the last reconnect. */
function useFreshRow(props: ConversationCellProps) {
  const {conv, otherUserList, connectionNumber, fetchUserBasicInfo, loadConversationMsgs} = props;
  const people = useFirstLoad(async () => {
    const answers = await Promise.all(otherUserList.map(({id}) => id && outcome(fetchUserBasicInfo, {userId: id})));
    const failed = answers.find(answer => answer && !answer.ok);
    if (failed) throw failed;
  }, {});
  const isOld = conv.fetchedOn !== connectionNumber;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a reconnect (`connectionNumber`) repeats a failed request
  useEffect(() => {
    if (isOld) loadConversationMsgs({conversationId: conv.id});
  }, [isOld, connectionNumber, conv.id, loadConversationMsgs]);
  return people;
}

const HEIGHT = 68;

const styles = StyleSheet.create({
  ground: {backgroundColor: Colors.white},
  row: {width: PAGE_WIDTH, height: HEIGHT, paddingHorizontal: 15, flexDirection: 'row', alignItems: 'center'},
  texts: {flex: 1, marginHorizontal: 12},
  name: {fontSize: Sizes.font16, color: Colors.text21},
  said: {minHeight: 20, marginTop: 4, fontSize: Sizes.font14, color: Colors.text96},
  side: {alignItems: 'flex-end'},
  time: {minHeight: 16, marginBottom: 6, fontSize: Sizes.font12, color: Colors.text75},
  noBadge: {width: BADGE_HEIGHT, height: BADGE_HEIGHT},
  remove: {
    width: DELETE_WIDTH,
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.Kermes,
  },
  removeText: {fontSize: Sizes.font15, color: Colors.white},
});
