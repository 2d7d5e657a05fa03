import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Row} from './database';

// Each function returns a part of a notice's text, which links to the object that it names.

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
