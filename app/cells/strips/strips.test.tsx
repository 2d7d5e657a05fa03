import {fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {PageContent} from '@/app/components/lists/PageContent';
import type {AnyProps} from '@/app/components/lists/pageConfig';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import * as router from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {groupId} from '@/backend/seeds/groups';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {ActiveCampus} from '../groups/ActiveCampus';
import {SchoolStar} from '../groups/SchoolStar';
import {CampusClassSiteItem, ClassSiteItem} from './HorizontalItems';
import {HorizontalStripView, type StripProps} from './HorizontalStripView';
import '@/app/cells';

jest.mock('@/app/components/overlays/DialogManager', () => ({showGuidance: jest.fn()}));

const opened = jest.spyOn(router, 'open').mockImplementation(() => undefined as any);
const guides = jest.mocked(showGuidance);

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

beforeEach(async () => {
  opened.mockClear();
  guides.mockClear();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName('林小满'))}) as any);
});

const draw = async (view: React.ReactElement) => {
  render(<Provider store={store as any}>{view}</Provider>);
  await settle();
};
const list = (row: object, fetchDatas: () => unknown = async () => ({length: 0})) =>
  draw(
    <PageContent
      rows={[row]}
      fetchDatas={fetchDatas}
      pageConfig={{listPropName: 'rows', location: 'timeline_index'}}
    />,
  );

const plate = () => {
  const [{owner: userId}] = backend.db.find('Status', {inboxType: 'recommendGroups'});
  const [{objectId, name}] = backend.db.find('Group', {abstUser: userId});
  return {type: 'GROUP_REC_GROUPS', userId, groupId: objectId, plateName: name};
};

test('the columns of a plate load with the list around them, even if their code loads later', async () => {
  await list({...plate(), isGroupAdmin: true});
  const recommended = backend.db.find('Status', {inboxType: 'recommendGroups', owner: plate().userId});
  const names = recommended.map(({content}) => backend.db.get('Group', content)!.name);
  expect(names.filter(name => screen.queryByText(name)).length).toBe(Math.min(names.length, 5));
});

test('an administrator sees the guide to a plate’s columns once', async () => {
  await list({...plate(), isGroupAdmin: true});
  const press = () => fireEvent.press(screen.getByText('更多'));
  press();
  const [, {guidance, listConfig}] = opened.mock.lastCall as any;
  expect(listConfig.pageConfig.actionSheetOptions).toEqual(['取消推荐该专栏', '取消']);
  guidance();
  expect(guides).toHaveBeenLastCalledWith(expect.objectContaining({guidanceText: '长按专栏可取消推荐'}));
  guides.mock.lastCall![0]!.sureBtn!();
  expect(guides).toHaveBeenLastCalledWith(expect.objectContaining({guidanceText: '推荐相关的优质专栏到你的版块'}));
  guides.mockClear();
  guidance();
  expect(guides).not.toHaveBeenCalled();
});

test('the latest columns link to a list of all columns, which fetches their follow status', async () => {
  await list({type: 'LATEST_SPECIAL_COLUMN', itemCnt: 3});
  const shown = backend.db.find('Group', {subType: 'interest'}).filter(({name}) => screen.queryByText(name));
  expect(shown).toHaveLength(3);
  fireEvent.press(screen.getByText('查看全部'));
  const [, {Container, listConfig}] = opened.mock.lastCall as any;
  screen.unmount();
  await draw(<Container component={PageContent} {...listConfig} />);
  const asked = backend.control.calls().filter(({func}) => func === 'wexaFetchUserFollowStatus');
  expect((asked[0].params as any).targetUserIds).toContain(groupId('草木小传'));
});

test('one press reloads all strips of columns that failed to load', async () => {
  const funcs = ['wexaFetchLatestGroupsByType', 'wexaFetchRecommendGroupsByType'];
  for (const func of funcs) backend.control.answer({func, answer: {}, times: 1});
  await draw(
    <PageContent
      rows={[{type: 'LATEST_SPECIAL_COLUMN'}, {type: 'RECOMMEND_SPECIAL_COLUMN'}]}
      fetchDatas={async () => ({length: 0})}
      pageConfig={{listPropName: 'rows', location: 'timeline_index'}}
    />,
  );
  expect(screen.getAllByText('网络错误')).toHaveLength(2);
  fireEvent.press(screen.getAllByText('点击重新加载')[0]);
  await settle();
  expect(screen.getAllByText('查看全部')).toHaveLength(2);
});

test('a ranking shows its first articles', async () => {
  await list({type: 'RANK_ARTICLE', rule: 'rankByReadCount', title: '最多阅读', itemCnt: 2});
  const articles = backend.db.find('Feed').filter(({title}) => title && screen.queryByText(title));
  expect(articles).toHaveLength(2);
});

const classes = (props: StripProps & AnyProps) =>
  draw(
    <HorizontalStripView
      type="CAMPUS_CLASS_SITE_LIST"
      title="我的班级"
      listPropName="groups"
      listCellComponent={CampusClassSiteItem}
      activeUserDetail={{userId: 'u', classNo: '3班', schoolCode: 's'}}
      {...props}
    />,
  );
const many = Array.from({length: 8}, (_, index) => ({id: `g${index}`, name: `第${index}个名字正好十一字`}));

test('the strip of classes shows only to members, with five classes at most and long names cut', async () => {
  await classes({groups: many});
  expect(screen.toJSON()).toBeNull();
  await classes({groups: many, isGroupMember: true});
  expect(screen.getAllByText(/^第\d个名字正好十一/)).toHaveLength(5);
  await classes({groups: [], isGroupMember: true});
  fireEvent.press(screen.getByText('立即加入'));
  expect(opened).toHaveBeenCalledWith('SEARCH_CLASS', {userId: 'u', classNo: '3班', schoolCode: 's'});
});

test('classes that failed to load aren’t shown as an empty strip', async () => {
  const fetchDatas = jest.fn().mockRejectedValueOnce({code: 1}).mockResolvedValue({length: 0});
  const getListRef: StripProps['getListRef'] = strip => void strip?.fetchDatas();
  await classes({groups: [], isGroupMember: true, fetchDatas, getListRef});
  expect(screen.queryByText('立即加入')).toBeNull();
  fireEvent.press(screen.getByText('点击重新加载'));
  await screen.findByText('立即加入');
});

test('a recommended group of any kind isn’t opened as a class', async () => {
  await draw(<ClassSiteItem id="g" name="草木小传" articleCnt={3} />);
  fireEvent.press(screen.getByText('草木小传'));
  expect(opened).not.toHaveBeenCalled();
});

test('a row whose school is missing opens nothing', async () => {
  await draw(<ActiveCampus rankValue={12345} />);
  fireEvent.press(screen.getByText('0篇作品 • 0位校友'));
  screen.getByText('1.2W');
  await draw(<SchoolStar starInfo={{termCnt: 3}} />);
  fireEvent.press(screen.getByText('作品0 • 校友0'));
  expect(opened).not.toHaveBeenCalled();
});
