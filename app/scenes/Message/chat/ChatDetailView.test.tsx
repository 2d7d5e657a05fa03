import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {ChatDetailView} from './ChatDetailView';

jest.mock('@/app/router', () => ({...jest.requireActual('@/app/router'), useIsShowing: () => true}));
jest.mock('@/app/services/chats', () => ({markReadSoon: (markRead: () => void) => markRead(), cancelMarkRead() {}}));
jest.mock('./ChatInputBar', () => ({ChatInputBar: () => null}));
jest.mock('./MessageList', () => ({MessageList: () => null}));

test('a chat is marked as read when its newest messages have loaded, also after a reconnect', async () => {
  const enterConversation = jest.fn();
  const props = {
    conversationId: 'c1',
    connectionNumber: 1,
    msgList: [],
    activeUserInfo: {},
    otherUserInfo: {},
    fetchChatConversationMessages: jest.fn().mockRejectedValueOnce({info: 'no client'}).mockResolvedValue([]),
    enterConversation,
    leaveConversation: jest.fn(),
  };
  const {rerender} = render(<ChatDetailView {...(props as any)} />);
  await act(async () => undefined);
  expect(enterConversation).not.toHaveBeenCalled();
  await act(async () => fireEvent.press(screen.getByText('点击重新加载')));
  expect(enterConversation).toHaveBeenCalledTimes(1);
  await act(async () => rerender(<ChatDetailView {...(props as any)} connectionNumber={2} />));
  expect(enterConversation).toHaveBeenCalledTimes(2);
});
