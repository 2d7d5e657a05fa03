import {action, type PlainAction} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';
import {feedById} from '../model/feed/selectors';

/** An entry of `ctrbTags`: a group to which a feed is contributed, as "<kind>_<id>_1_<name>". 1 means public. */
export const contributionTag = (kind: string, id: string, name = '') => [kind, id, 1, name].join('_');

/** Changes the stored `ctrbTags` of a feed, because pages for editing and publishing start from them. */
function changeTags(state: RootState, feedId: string, change: (tags: string[]) => string[]): PlainAction[] {
  const {id, ctrbTags} = feedById(state, feedId);
  return id ? [action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {ctrbTags: change([...ctrbTags])}})] : [];
}

export const addContributionTags = (state: RootState, feedId: string, ...tags: string[]) =>
  changeTags(state, feedId, held => [...new Set([...held, ...tags])]);

const groupOf = (tag: string) => tag.split('_')[1]?.split(':').at(-1);

export const removeCorpusContributionTag = (state: RootState, feedId: string, corpusId: string) =>
  changeTags(state, feedId, held => held.filter(tag => !tag.startsWith(`corpus:homework_${corpusId}:`)));

export const removeGroupContributionTags = (state: RootState, feedId: string, groupId: string) =>
  changeTags(state, feedId, held => held.filter(tag => groupOf(tag) !== groupId));
