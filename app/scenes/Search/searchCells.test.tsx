import {fireEvent, render, screen} from '@testing-library/react-native';
import {open} from '@/app/router';
import {searchTypes} from '@/app/services/searchService';
import {SearchArticleCell} from './SearchArticleCell';
import {SearchGroupCell} from './SearchGroupCell';
import {SearchUserCell} from './SearchUserCell';

jest.mock('@/app/router', () => ({...jest.requireActual('@/app/router'), open: jest.fn()}));

const article = {id: 'f1', title: '海边', creatorId: 'u1', creatorName: '陆听潮', readCount: -3, totalCommentCount: 2};
const group = {id: 'g1', name: '海边', desc: '盐', articleCnt: 4, followCnt: 5, memberCnt: 6, status: 'recognized'};

const ofArticle = (more = {}) => <SearchArticleCell hit={{...article, ...more} as any} searchKey="海" />;
const ofUser = (hit: object) => <SearchUserCell hit={hit as any} searchKey="海" />;
const ofGroup = (searchType: number, subType: string, more = {}) => (
  <SearchGroupCell hit={{...group, subType, ...more} as any} searchKey="海" searchType={searchType} />
);
const {searchColumns, searchCampus} = searchTypes;

test.each([
  [ofArticle(), /^阅读 0 · 喜欢度 0 · 点评和评论 2$/, 'FEED_DETAIL', {feedId: 'f1', from: '15-0-f1'}],
  [
    ofArticle({category: 'activityFeed', relatedActivity: {objectId: 'a1'}}),
    /^阅读/,
    'ACTIVITY_PRACTICE_DETAILS',
    {groupId: 'a1', groupType: 'activity'},
  ],
  [ofUser({id: 'u1', nickname: ' ', type: 'normal'}), '没有名字你要上天啊', 'PERSONAL_PROFILE', {userId: 'u1'}],
  [
    ofUser({objectId: 'u2', nickname: '海', type: 'teacher', detail: {school: '潮声中学'}}),
    '潮声中学',
    'PERSONAL_PROFILE',
    {userId: 'u2'},
  ],
  [
    ofGroup(searchColumns, 'interest'),
    '4篇作品 · 5人关注',
    'GROUP_DETAIL_VIEW',
    {groupId: 'g1', groupType: 'interest'},
  ],
  [ofGroup(searchCampus, 'campus'), '4篇作品 · 6名成员', 'CAMPUS_DETAIL', {groupId: 'g1'}],
  [ofGroup(searchCampus, 'classSite', {campus: '潮声中学'}), '潮声中学', 'GROUP_DETAIL_VIEW', {groupType: 'classSite'}],
])('a search result shows its data and opens its page: case %#', (row, text, scene, props) => {
  (open as jest.Mock).mockClear();
  render(row);
  fireEvent.press(screen.getByText(text));
  expect(open).toHaveBeenCalledWith(scene, expect.objectContaining(props));
});

test.each(['parent', 'other'])('the school of a user of the type "%s" is hidden', type => {
  render(ofUser({id: 'u1', nickname: '海', type, detail: {school: '潮声中学'}}));
  expect(screen.queryByText(/潮声/)).toBeNull();
});
