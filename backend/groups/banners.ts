import type {Banner} from '@/packages/common/contract/shapes';
import type {Database, Tables} from '../database';
import './rows';

/** Whether the banner links to the announcement of an activity that has ended. */
function isForEndedActivity(db: Database, {content}: Tables['Banner']): boolean {
  const feedId = 'url' in content ? content.url.match(/^appwexa:\/\/feed\/(\w+)/)?.[1] : undefined;
  const activity = db.get('Group', db.get('Feed', feedId)?.relatedActivity);
  return activity !== undefined && activity.status !== 'activated';
}

export const bannersOf = (db: Database, useType: Tables['Banner']['useType'], group?: string): Banner[] =>
  db
    .find('Banner', group ? {useType, group} : {useType})
    .filter(banner => !isForEndedActivity(db, banner))
    .sort((a, b) => a.order - b.order)
    .map(({cover, type, content}) => ({cover, type, content}) as Banner);
