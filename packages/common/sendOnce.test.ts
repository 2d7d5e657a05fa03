/** @jest-environment node */
import {createTestBackend} from '@/backend/testBackend.fixture';
import {sendOnce} from './sendOnce';
import type {RootState} from './state';

const HOUR = 60 * 60 * 1000;
const noResponse = {code: -1};

afterEach(() => jest.restoreAllMocks());

test.each([
  ['slow', -24 * HOUR],
  ['fast', 24 * HOUR],
])('a device with a %s clock finds what the backend has just received, but nothing older', async (_, lead) => {
  const backend = await createTestBackend({seed: 'empty'});
  const {request} = backend;
  const backendTime = Date.now();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(backendTime + lead);
  backend.request = async call => {
    clock.mockReturnValue(backendTime);
    const response = await request(call);
    clock.mockReturnValue(backendTime + lead);
    return response;
  };
  const state = {user: {activeUser: 'me'}} as RootState;
  const sendAndFind = (createdAt: number) =>
    sendOnce(
      {state, getState: () => state},
      {createdAt},
      () => Promise.reject(noResponse),
      async isRecent => (isRecent(createdAt) ? 'found' : undefined),
    );
  expect(await sendAndFind(backendTime)).toBe('found');
  await expect(sendAndFind(backendTime - HOUR)).rejects.toBe(noResponse);
});
