import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {ConversationListView} from './ConversationListView';

jest.mock('./ConversationCell', () => ({ConversationCell: () => null}));

test('a chat list ends even if its last page contains only a removed chat', async () => {
  const fetchChatConversations = jest.fn(async () => 11);
  const props = {
    convList: Array.from({length: 10}, (_, id) => ({conv: {id: String(id)}, otherUserList: []})),
    convCnt: 10,
    totalConvCount: 11,
    connectionNumber: 1,
    fetchChatConversations,
  };
  render(<ConversationListView {...(props as any)} />);
  await act(async () => undefined);
  await act(async () => fireEvent.press(screen.getByText('自动加载更多')));
  expect(fetchChatConversations).toHaveBeenLastCalledWith(expect.objectContaining({page: 1}));
  expect(screen.queryByText('自动加载更多')).toBeNull();
});
