import {open} from '@/app/router';
import {createChatConversation} from '@/packages/messaging/actions/MessengerActions';
import {openChat} from './chats';

const mockScene = {id: 'profile'};
jest.mock('@/app/router', () => ({open: jest.fn(), currentScene: () => ({...mockScene})}));
jest.mock('@/packages/messaging/actions/MessengerActions', () => ({createChatConversation: jest.fn()}));
jest.mock('./currentStore', () => ({getStore: () => ({dispatch: (result: unknown) => result, getState: jest.fn()})}));
jest.mock('@/packages/user/selectors/session', () => ({activeUserId: () => 'me'}));

test.each([
  ['opens', 'profile', 1],
  ['does not open over the next page', 'home', 0],
])('a chat %s when the response arrives', async (_what, pageAtResponse, opened) => {
  mockScene.id = 'profile';
  jest.mocked(open).mockClear();
  jest.mocked(createChatConversation).mockImplementation((async () => {
    mockScene.id = pageAtResponse;
    return {convId: 'c1'};
  }) as any);
  expect(await openChat({userId: 'other'})).toBe(true);
  expect(open).toHaveBeenCalledTimes(opened);
});
