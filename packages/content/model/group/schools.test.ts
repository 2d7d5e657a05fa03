import {parseIncomingSchoolInfo} from '../records/group/SchoolInfo';
import {StarSchool} from '../records/group/StarSchool';
import {getCurrentStarSchool, getSearchList, getStarSchoolList, getStatDataRankList, schoolInfoById} from './selectors';
import {stateAfter} from './stateAfter.fixture';

const school = {groupId: 's1', name: '一中', memberCnt: 900};
const star = (termCnt: number, starGroupId: string) =>
  StarSchool.fromCloudFuncResult({objectId: `t${termCnt}`, termCnt, starGroupId});

test('a school is parsed from a response that contains it, and from a row of a list', () => {
  expect(parseIncomingSchoolInfo({schoolInfo: school})).toEqual(school);
  expect(parseIncomingSchoolInfo(school, {})).toEqual(school);
  expect(parseIncomingSchoolInfo({}, {groupId: 's1'})).toEqual({groupId: 's1'});
});

test('a new star school replaces the last one', () => {
  const found = [
    {schoolInfo: {groupId: 's1'}, starSchoolDetailInfo: {isCurrentStar: true, totalStarCnt: 1, starHistory: [1]}},
    {schoolInfo: {groupId: 's2'}, starSchoolDetailInfo: {isCurrentStar: false, totalStarCnt: 0, starHistory: []}},
  ];
  const state = stateAfter([
    ['ADD_SCHOOL_INFOS', {schoolList: [school, undefined, {name: '无名'}]}],
    ['ADD_STAR_LIST', {starList: [star(1, 's1')]}],
    ['UPDATE_SEARCH_RESULT', {data: found}],
    ['ADD_SCHOOL_NEW_STAR', {star: star(2, 's2'), groupId: 's2'}],
  ]);
  expect(getStarSchoolList(state)).toMatchObject([
    {starInfo: {id: 't2'}, starSchoolDetailInfo: {isCurrentStar: true, totalStarCnt: 1, starHistory: [2]}},
    {starInfo: {id: 't1'}, schoolInfo: school, starSchoolDetailInfo: {isCurrentStar: false}},
  ]);
  expect(getCurrentStarSchool(state).starInfo.termCnt).toBe(2);
  expect(getSearchList(state).map(({schoolInfo}) => schoolInfo.name)).toEqual(['一中', undefined]);
  expect(getCurrentStarSchool(stateAfter([]))).toEqual({starInfo: {}, schoolInfo: {}, starSchoolDetailInfo: {}});
});

test('saving a few fields of a school keeps the others', () => {
  const state = stateAfter([
    ['ADD_SCHOOL_INFOS', {schoolList: [school]}],
    ['ADD_SCHOOL_INFOS', {schoolList: [{groupId: 's1', desc: '百年老校', memberCnt: undefined}]}],
  ]);
  expect(schoolInfoById(state, 's1')).toMatchObject({name: '一中', desc: '百年老校', memberCnt: 900});
});

test('rankings of groups are stored by type, statistic and period', () => {
  const ranking = {path: 'campus_liveness_monthly', rankList: [{groupId: 's1'}], totalCnt: 1};
  const state = stateAfter([['ADD_STAT_DATA_RANK_LIST', ranking]]);
  expect(getStatDataRankList(state, {groupType: 'campus', statType: 'liveness', period: 'monthly'})).toMatchObject({
    totalCnt: 1,
    datas: [{groupId: 's1'}],
  });
});
