import type {Database} from '../database';
import {picture} from '../pictures';
import {feedId} from './articles';
import {groupId} from './groups';

const HOME = ['征稿：寄给春天的一封信', '最后一班地铁开往海底', '怎样写好一个开头：从删掉第一段开始'];

export function banners(db: Database) {
  const leadingTo = (title: string) => ({
    cover: picture('cover', `横幅 ${title}`),
    type: 'link' as const,
    content: {url: `appwexa://feed/${feedId(title)}`, title},
  });
  HOME.forEach((title, order) => void db.create('Banner', {...leadingTo(title), useType: 'home', order}));
  const plate = {...leadingTo('修月亮的人'), group: groupId('故事工坊'), order: 0};
  db.create('Banner', {...plate, useType: 'plate'});
  db.create('Banner', {...leadingTo('校园里的二十七种叶子'), useType: 'schoolSquare', order: 0});
}
