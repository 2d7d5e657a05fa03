import type {Database} from '../database';
import {createGroup} from '../groups/create';
import {idFromName} from '../ids';
import {createUser} from '../people/accounts';
import {coverUrlFor} from '../pictures';
import {daysAgo} from '../times';

type Place = [code: string, name: string];

const PLACES: [province: Place, city: Place, district: Place, schools: string[]][] = [
  [
    ['330000', '浙江省'],
    ['330100', '杭州市'],
    ['330106', '西湖区'],
    ['青石桥中学', '竹溪中学', '望湖楼中学'],
  ],
  [
    ['330000', '浙江省'],
    ['330200', '宁波市'],
    ['330203', '海曙区'],
    ['月半湾中学', '石浦口中学'],
  ],
  [
    ['350000', '福建省'],
    ['350200', '厦门市'],
    ['350203', '思明区'],
    ['凤凰木中学', '灯塔中学', '海蛎巷中学'],
  ],
  [
    ['350000', '福建省'],
    ['350100', '福州市'],
    ['350102', '鼓楼区'],
    ['榕荫中学', '三重檐中学'],
  ],
  [
    ['320000', '江苏省'],
    ['320100', '南京市'],
    ['320102', '玄武区'],
    ['梧桐里中学', '旧城墙中学', '雨花巷中学'],
  ],
  [
    ['320000', '江苏省'],
    ['320500', '苏州市'],
    ['320508', '姑苏区'],
    ['平桥中学', '半园中学'],
  ],
  [
    ['440000', '广东省'],
    ['440100', '广州市'],
    ['440104', '越秀区'],
    ['木棉街中学', '骑楼中学', '早茶巷中学'],
  ],
  [
    ['510000', '四川省'],
    ['510100', '成都市'],
    ['510104', '锦江区'],
    ['合江里中学', '盖碗茶中学', '银杏路中学'],
  ],
];

/** Creates provinces, cities and districts, and the schools there besides the two main ones. */
export function seedAreas(db: Database) {
  const createdAt = daysAgo(120);
  const registry = createUser(db, {
    objectId: idFromName('学校档案'),
    username: 'registry',
    nickname: '学校档案',
    type: 'system',
  });
  let last = 2;
  for (const [province, city, district, schools] of PLACES) {
    [province, city, district].reduce((parent, [code, name]) => {
      if (!db.get('Area', code)) db.create('Area', {objectId: code, code, parent, name});
      return code;
    }, '');
    for (const name of schools) {
      last += 1;
      const code = `S${String(last).padStart(3, '0')}`;
      db.create('School', {code, name, province: province[0], city: city[0], district: district[0]});
      const desc = `${city[1]}${district[1]}的一所中学。`;
      const shown = {name, desc, coverImage: coverUrlFor(name, desc)};
      const fields = {subType: 'campus', status: 'unrecognized', ...shown, schoolCode: code} as const;
      createGroup(db, {...fields, objectId: idFromName(name), creator: registry.objectId, createdAt});
    }
  }
}
