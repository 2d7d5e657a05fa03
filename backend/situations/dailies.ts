import type {Database} from '../database';
import {idOf} from '../ids';
import {dayOf, daysAgo} from '../times';
import {isPublicOriginal} from '../writing/access';
import '../writing/dailies';
import {groupsOf, placedIn} from '../groups/placing';
import {AUTHORS, COMMENTS, ISSUES, NOTES, SAYINGS, SECTIONS} from './dailyData';

/** Three months and a few days, so that no month between has a gap. */
const DAYS = 100;
const LIKERS = ['许多多', '唐果', '沈砚秋', '陆听潮', '苏木槿', '江一苇', '顾北辰'];

/** An issue for each day, with cards of every kind. */
export function dailies(db: Database) {
  const feeds = db
    .find('Feed')
    .filter(feed => isPublicOriginal(feed) && feed.title && feed.cover && !feed.anonymousFlag);
  const columns = db.find('Group', {subType: 'interest'}).flatMap(column => {
    const [placed] = db
      .getAll(
        'Feed',
        placedIn(db, column).map(({content}) => content),
      )
      .filter(isPublicOriginal);
    return placed ? [{group: column.objectId, feed: placed.objectId}] : [];
  });
  const reviews = db
    .find('Review')
    .filter(({article, parent}) => article && feeds.some(feed => feed.objectId === parent));
  const activities = db.find('Feed', {category: 'activityFeed'}).filter(({relatedActivity}) => relatedActivity);

  for (let index = DAYS - 1; index >= 0; index -= 1) {
    const turn = <T>(values: readonly T[], step = 0): T => values[(index + step) % values.length];
    const articleCard = (step: number) => {
      const {objectId: feed} = turn(feeds, step * 11);
      const group = groupsOf(db, feed)[0]?.objectId;
      return {type: 1, feed, group, saying: turn(SAYINGS, step)} as const;
    };
    const [title, description] = turn(ISSUES);
    const [author, saying] = turn(AUTHORS);
    const activity = turn(activities);
    const day = dayOf(daysAgo(index));
    const {objectId} = db.create('DailyReport', {
      objectId: idOf(`daily:${day}`),
      day,
      creator: idOf('叶知微'),
      title,
      description,
      choices: [
        {type: 6, title: SECTIONS[0]},
        articleCard(0),
        articleCard(1),
        {type: 2, ...turn(columns), saying: turn(SAYINGS, 2)},
        {type: 7, info: turn(NOTES)},
        {type: 6, title: SECTIONS[1]},
        {type: 3, review: turn(reviews).objectId},
        {type: 6, title: SECTIONS[2]},
        {type: 4, user: idOf(author), saying},
        {type: 6, title: SECTIONS[3]},
        {type: 5, group: activity.relatedActivity!, feed: activity.objectId, saying: activity.abstract},
      ],
      createdAt: daysAgo(index),
    });
    for (const name of LIKERS.slice(0, 2 + (index % 5))) db.create('Like', {parent: objectId, user: idOf(name)});
    const under = {parentId: objectId, parentType: 'dailyReport', rootId: objectId, rootType: 'dailyReport'} as const;
    COMMENTS.slice(0, index % 4).forEach((text, place) => {
      const creator = idOf(LIKERS[place]);
      db.create('Comment', {...under, creator, text, abstract: text, atUsers: [], createdAt: daysAgo(index)});
    });
  }
}
