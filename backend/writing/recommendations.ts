import type {RecommendModule, RecommendModuleConfig} from '@/packages/common/contract/discovery';
import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {feedsIn, groupsOfFeed} from '../groups/placements';
import {isPublicOriginal, shownAuthor} from './access';

type Group = Row<'Group'>;
type Feed = Row<'Feed'>;

const ARTICLES_PER_PLATE = 3;
const ARTICLES_PER_COLUMN = 6;

/** Every plate, then the columns with a banner of their own. */
const defaultContent = (db: Database): RecommendModuleConfig[] => [
  ...db
    .find('Group', {subType: 'plate'})
    .map(({objectId, iconName}) => ({type: 'plate' as const, groupId: objectId, iconName})),
  ...db
    .find('Group', {subType: 'interest'})
    .filter(({bannerImg}) => bannerImg)
    .map(({objectId}) => ({type: 'interest' as const, groupId: objectId})),
];

export function recommendationModules(reader: ReadContext, content?: RecommendModuleConfig[]): RecommendModule[] {
  const {db} = reader;
  return (content ?? defaultContent(db)).flatMap(({groupId, title, iconName}): RecommendModule[] => {
    const group = db.get('Group', groupId);
    if (!group) return [];
    const rows = latestIn(db, group, group.subType === 'plate' ? ARTICLES_PER_PLATE : ARTICLES_PER_COLUMN);
    if (!rows.length) return [];
    const module = {groupId, title: title ?? group.name, iconName, iconUri: iconName ? undefined : group.coverImage};
    if (group.subType === 'plate') {
      return [{...module, type: 'plate', datas: rows.map(feed => plateRow(reader, feed))}];
    }
    return [{...module, type: 'interest', datas: rows.map(feed => columnCard(reader, feed))}];
  });
}

const latestIn = (db: Database, group: Group, most: number): Feed[] =>
  feedsIn(db, group)
    .filter(feed => isPublicOriginal(feed) && feed.feedType === 'article')
    .slice(0, most);

const authorOf = (reader: ReadContext, feed: Feed) => ({
  nickname: reader.db.getOrThrow('_User', shownAuthor(reader, feed)).nickname,
});

const plateRow = (reader: ReadContext, feed: Feed) => ({
  feed: {id: feed.objectId, title: feed.title, abstract: feed.abstract, cover: feed.cover},
  creator: authorOf(reader, feed),
  contributes: groupsOfFeed(reader.db, feed.objectId)
    .filter(({subType}) => subType === 'interest')
    .map(({objectId, name}) => ({groupId: objectId, columnName: name})),
});

const columnCard = (reader: ReadContext, feed: Feed) => ({
  objectId: feed.objectId,
  cover: feed.cover,
  title: feed.title,
  creator: authorOf(reader, feed),
});
