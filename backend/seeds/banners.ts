import type {Database} from '../database';
import {pictureUrl} from '../pictures';
import {ORIGIN_PLACEHOLDER} from '../rest/addresses';
import {feedId} from './articles';
import {groupId} from './groups';

/** Titles of articles. A space begins a new line in the banner's picture, and isn't part of the title. */
const HOME = ['征稿： 寄给春天的一封信', '最后一班地铁 开往海底', '怎样写好一个开头： 从删掉第一段开始'];
const PLATE = '修月亮的人';
const SQUARE = '校园里的 二十七种叶子';
/** Banners for the page of the student's school. */
const CAMPUS = [SQUARE, HOME[2]];
/** This banner opens a web page. */
const EVENT = '春天 写信的人';

export function seedBanners(db: Database) {
  const leadingTo = (lines: string) => {
    const title = lines.replace(' ', '');
    return {
      cover: pictureUrl('banner', lines),
      type: 'link' as const,
      content: {url: `appwexa://feed/${feedId(title)}`, title},
    };
  };
  HOME.forEach((lines, order) => void db.create('Banner', {...leadingTo(lines), useType: 'home', order}));
  const event = {url: `${ORIGIN_PLACEHOLDER}/events/spring`, title: EVENT.replace(' ', '')};
  db.create('Banner', {...leadingTo(EVENT), content: event, useType: 'home', order: HOME.length});
  db.create('Banner', {...leadingTo(PLATE), group: groupId('故事工坊'), order: 0, useType: 'plate'});
  db.create('Banner', {...leadingTo(SQUARE), useType: 'schoolSquare', order: 0});
  CAMPUS.forEach((lines, order) => {
    db.create('Banner', {...leadingTo(lines), group: groupId('纸鹤中学'), order, useType: 'schoolSubsite'});
  });
}
