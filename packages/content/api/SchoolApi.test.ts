/** @jest-environment node */
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {createTestBackend, signIn} from '@/backend/testBackend.fixture';
import {SchoolApi} from '..';

const names = (rows: object[]) => rows.map(row => (row as {name: string}).name);

beforeEach(async () => signIn(await createTestBackend(), '沈砚秋'));

test('a school can be found by province, city and district, or by its name', async () => {
  const find = async (name: string, parent?: string) => {
    const areas = await SchoolApi.getSchoolByParentCode(parent ? {parentCodes: [parent]} : undefined);
    return areas.find(area => area.name === name)!.code;
  };
  const city = await find('杭州市', await find('浙江省'));
  const search = (params: object) => SchoolApi.searchSchool({pageSize: 20, pageIndex: 0, searchKey: '', ...params});
  const inCity = await search({parentCode: await find('西湖区', city)});
  expect(inCity[0]).toEqual({name: '纸鹤中学', code: 'S001', campus: groupId('纸鹤中学')});
  expect(names(inCity)).not.toContain('潮声中学');
  expect(names(await search({province: '福建省', city: '厦门市', country: '思明区'}))).toContain('潮声中学');
  expect(names(await search({searchKey: '潮声'}))).toEqual(['潮声中学']);
});

test('the list of hot schools ends with an empty page', async () => {
  const pages = await Promise.all([0, 1, 2].map(pageIndex => SchoolApi.getHotSchool({pageSize: 20, pageIndex})));
  expect(pages.map(({length}) => Math.sign(length))).toEqual([1, 1, 0]);
  expect(names(pages[0]).slice(0, 2)).toEqual(['纸鹤中学', '潮声中学']);
});

test('classes of a school are recommended, and for a class the users who are not in it yet', async () => {
  const classes = await SchoolApi.getRecommendClassSiteBySchool({schoolCode: 'S001', classNo: '1'});
  expect(classes[0]).toMatchObject({classNo: '1', schoolCode: 'S001'});
  expect(names(classes)).toContain('初中2班');
  expect(await SchoolApi.getRecommendClassSiteBySchool({})).toEqual([]);
  const classSite = {groupId: groupId('初中2班', '纸鹤中学'), schoolCode: 'S001', grade: '初中', classNo: '2'};
  const missing = (await SchoolApi.fetchRecommendUserForClassSite(classSite)).map(({objectId}) => objectId);
  expect(missing).toContain(idFromName('顾北辰'));
  expect(missing).not.toContain(idFromName('林小满'));
});
