import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Row} from './database';

// Pieces of a sentence that lead to what they name.

export const userLink = ({objectId, nickname}: Row<'_User'>): LinkSegment => ({
  text: nickname,
  jumpType: 'user',
  jumpId: objectId,
});

export const feedLink = ({objectId, title, abstract}: Row<'Feed'>): LinkSegment => ({
  text: `《${title || abstract}》`,
  jumpType: 'feed',
  jumpId: objectId,
});

/** An entry of a timeline. */
export const entryLink = (jumpId: string): LinkSegment => ({text: '动态', jumpType: 'status', jumpId});

export const groupLink = ({objectId, name, subType}: Row<'Group'>): LinkSegment => ({
  text: name,
  jumpType: 'group',
  jumpId: objectId,
  groupType: subType,
});
