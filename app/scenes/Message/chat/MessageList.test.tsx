import {act, render, screen} from '@testing-library/react-native';
import {Map} from 'immutable';
import {FlatList} from 'react-native';
import {PullRefresh} from '@/app/components/lists/PullRefresh';
import {plain} from '@/packages/common/plain';
import {msgTypes} from '@/packages/messaging/MessengerConstants';
import {Message} from '@/packages/messaging/records/Message';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {MessageList} from './MessageList';

const given = {
  selfInfo: plain(new UserInfo({id: 'me'})),
  otherInfo: plain(new UserInfo({id: 'other'})),
  connectionNumber: 1,
  onSubmitMessage: jest.fn(),
};

test('scrolling up again while older messages load doesn’t request them twice', async () => {
  const answers: ((isBeginning: boolean) => void)[] = [];
  const loadMoreDatas = () => new Promise<boolean>(resolve => answers.push(resolve));
  await render(<MessageList msgList={[]} {...given} loadMoreDatas={loadMoreDatas} />);
  const {onRefresh} = screen.UNSAFE_getByType(PullRefresh).props;
  await act(async () => {
    onRefresh();
    onRefresh();
  });
  expect(answers).toHaveLength(1);
  await act(async () => answers[0](false));
  await act(async () => void onRefresh());
  expect(answers).toHaveLength(2);
});

test('the keyboard covers no message of a short chat, even after the user has tried to load older ones', async () => {
  const scroll = jest.spyOn(FlatList.prototype, 'scrollToOffset');
  await render(<MessageList msgList={[]} {...given} loadMoreDatas={async () => true} />);
  const list = screen.UNSAFE_getByType(FlatList).props;
  const layOut = (height: number) => list.onLayout({nativeEvent: {layout: {height}}});
  layOut(600);
  list.onContentSizeChange(360, 400);
  await act(async () => void screen.UNSAFE_getByType(PullRefresh).props.onRefresh());
  layOut(300);
  expect(scroll).toHaveBeenLastCalledWith({offset: 100, animated: false});
  scroll.mockRestore();
});

test('each message has a row of its own, even if another user sends duplicate values of `localId`', async () => {
  const said = (id: string, from: string, localId?: string) => ({
    message: plain(
      new Message({id, from, type: msgTypes.MSG_TEXT, text: `第${id}句`, attributes: Map(localId ? {localId} : {})}),
    ),
  });
  const msgList = [said('1', 'me', 'mine'), said('2', 'other', 'mine'), said('3', 'other', 'mine')];
  const complaints = jest.spyOn(console, 'error');
  await render(<MessageList msgList={msgList as any} {...given} loadMoreDatas={jest.fn()} />);
  expect(screen.getAllByText(/^第.句$/)).toHaveLength(3);
  // React reports duplicate keys, which would show rows twice when older messages are added above
  expect(complaints).not.toHaveBeenCalled();
  complaints.mockRestore();
});
