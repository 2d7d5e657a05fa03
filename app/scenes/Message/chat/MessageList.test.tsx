import {render, screen} from '@testing-library/react-native';
import {Map} from 'immutable';
import {plain} from '@/packages/common/plain';
import {msgTypes} from '@/packages/messaging/MessengerConstants';
import {Message} from '@/packages/messaging/records/Message';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {MessageList} from './MessageList';

test('each message is a row of its own, whatever others claim of theirs', async () => {
  const said = (id: string, from: string, localId?: string) => ({
    message: plain(
      new Message({id, from, type: msgTypes.MSG_TEXT, text: `第${id}句`, attributes: Map(localId ? {localId} : {})}),
    ),
  });
  const msgList = [said('1', 'me', 'mine'), said('2', 'other', 'mine'), said('3', 'other', 'mine')];
  const given = {
    selfInfo: plain(new UserInfo({id: 'me'})),
    otherInfo: plain(new UserInfo({id: 'other'})),
    line: 1,
    onSubmitMessage: jest.fn(),
    loadMoreDatas: jest.fn(),
  };
  const complaints = jest.spyOn(console, 'error');
  await render(<MessageList msgList={msgList as any} {...given} />);
  expect(screen.getAllByText(/^第.句$/)).toHaveLength(3);
  // two of one key stand there twice as soon as older ones come in above
  expect(complaints).not.toHaveBeenCalled();
  complaints.mockRestore();
});
