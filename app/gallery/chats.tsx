import {AppRegistry, View} from 'react-native';
import {Provider} from 'react-redux';
import {MessageList} from '@/app/scenes/Message/chat/MessageList';
import type {AppStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {action} from '@/packages/common/actions';
import {ConvDetailContainer, type ConvDetailProvidedProps} from '@/packages/messaging/containers/messageContainers';
import {msgStatus, msgTypes} from '@/packages/messaging/MessengerConstants';
import {Conversation} from '@/packages/messaging/records/Conversation';
import {Message} from '@/packages/messaging/records/Message';
import {gmtText} from '@/packages/messaging/records/times';

const ME = 'me';
const CHAT = 'chat';

const ignore = () => undefined;

const ChatView = ({msgList, connectionNumber, activeUserInfo, otherUserInfo}: ConvDetailProvidedProps) => (
  <MessageList
    msgList={msgList}
    connectionNumber={connectionNumber}
    selfInfo={activeUserInfo}
    otherInfo={otherUserInfo}
    onSubmitMessage={ignore}
    onMediaSaved={ignore}
    loadMoreDatas={async () => true}
  />
);

const Chat = ({store}: {store: AppStore}) => (
  <Provider store={store as any}>
    <View style={{height: 600}}>
      <ConvDetailContainer conversationId={CHAT} component={ChatView} />
    </View>
  </Provider>
);
AppRegistry.registerComponent('chat', () => Chat);

const said = (n: number) =>
  new Message({
    id: `m${n}`,
    from: n % 3 ? 'other' : ME,
    type: msgTypes.MSG_TEXT,
    text: `第${n}句`,
    conversation: CHAT,
    time: n * 1000,
    timestamp: gmtText(n * 1000 + 1),
    status: msgStatus.MSG_SEND_SUCCESSED,
  });

const frame = () => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)));

/**
 * Opens a chat with the given number of messages. Returns how many of them the page has rendered (`rows`), and the
 * milliseconds that a new message costs (`cost`).
 */
export async function benchmarkChat(messages: number) {
  const store = createAppStore();
  const conversation = new Conversation({id: CHAT, convType: 1, createdAt: gmtText(1)}).update('members', members =>
    members.push(ME, 'other'),
  );
  store.dispatch(action('REHYDRATE', {user: {activeUser: ME}}));
  store.dispatch(action('ON_CONVERSATION_CREATED', {conversation, activeUser: ME}));
  const existing = Array.from({length: messages}, (_, n) => said(n + 1));
  const page = {messages: existing, conversation: CHAT, activeUser: ME, limit: messages, isNewest: true};
  store.dispatch(action('ON_FETCH_CONV_MSGS', page));
  store.dispatch(action('ON_CONVERSATION_ENTERED', {convIds: [CHAT], activeUser: ME}));

  const rootTag = document.body.appendChild(document.createElement('div'));
  AppRegistry.runApplication('chat', {rootTag: rootTag as any, initialProps: {store}});
  // the list scrolls to its end in steps
  while (!rootTag.textContent?.includes(`第${messages}句`)) await frame();
  for (let frames = 0; frames < 60; frames += 1) await frame();
  const rows = rootTag.querySelectorAll('[aria-label="头像"]').length;

  const costs: number[] = [];
  for (let n = 1; n <= 30; n += 1) {
    const begin = performance.now();
    const message = said(messages + n);
    store.dispatch(action('ON_MESSAGE_RECEIVED', {message, conversation, activeUser: ME}));
    await Promise.resolve();
    costs.push(performance.now() - begin);
    await frame();
  }
  rootTag.remove();
  return {rows, cost: costs.sort((one, other) => one - other)[Math.floor(costs.length / 2)]};
}
