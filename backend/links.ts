import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Row} from './database';

// Parts of a notice's text that link to the object that they name.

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

/** Links to a timeline entry. */
export const entryLink = (jumpId: string): LinkSegment => ({text: '动态', jumpType: 'status', jumpId});

export const groupLink = ({objectId, name, subType}: Row<'Group'>): LinkSegment => ({
  text: name,
  jumpType: 'group',
  jumpId: objectId,
  groupType: subType,
});
