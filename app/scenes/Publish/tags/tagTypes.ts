import type {ImageSourcePropType} from 'react-native';
import type {PublishTag} from '@/packages/common/contract/publishTags';
import {contributionOf, isHomework, withoutTwins, withPublicity} from '../contributions';

/** A group that a text can go to. Two tags are the same when their ids are. */
export interface Tag extends Partial<Omit<PublishTag, 'corpuses'>> {
  objectId: string;
  corpuses?: Tag[];
  /** "search" once it came through the search page. */
  from?: string;
  /** The kind under which it was chosen. */
  type?: string;
  active?: string;
  /** Of a corpus: its class. */
  parentId?: string;
}

export interface TagsOfKind {
  /** The kind of its tags. */
  type: string;
  title?: string;
  icon?: ImageSourcePropType;
  data: Tag[];
  /** The source of recommended tags. */
  dataKey?: string;
}

/** What every page of tags gives its rows. */
export interface TagRowProps {
  selectTags?: Tag[];
  /** The row that is unfolded, see `keyOfRow`. */
  openTagItem?: string;
  toggleSelectTag?: (type: string, tag: Tag) => void;
  toggleOpenTag?: (type: string, index: number, isOpen: boolean) => void;
}

export const keyOfRow = (type: string, index: number) => `${type}_${index}`;

export const isAmong = (tags: Tag[], {objectId}: Pick<Tag, 'objectId'>) => tags.some(tag => tag.objectId === objectId);

/** Chosen tags as their groups are called now, as far as these lists hold them. */
export const withPresentNames = (tags: Tag[], sections: TagsOfKind[]): Tag[] =>
  tags.map(tag => {
    const now = sections.flatMap(({data}) => data).find(({objectId}) => objectId === tag.objectId);
    return now ? {...tag, name: now.name, ctrbTag: now.ctrbTag} : tag;
  });

/** The tag of a contribution that an article has already. */
export function presetTag(ctrbTag: string): Tag {
  const {kind, id, isPublic, name} = contributionOf(ctrbTag);
  return {type: kind, objectId: id.split(':')[0], ctrbTag, active: isPublic ? '1' : '0', name};
}

/** The contributions of these tags, one for each group; the first wins. */
export function contributionsOf(tags: Tag[]): string[] {
  const byGroup = new Map<string, string>();
  for (const {objectId, ctrbTag} of tags) if (ctrbTag && !byGroup.has(objectId)) byGroup.set(objectId, ctrbTag);
  return [...byGroup.values()];
}

/** An article's contributions as public ones: those that can be chosen, and homework, which stays as it is. */
export function publicPresets(ctrbTags: string[] = []) {
  const texts = withoutTwins(ctrbTags.filter(text => text.includes('_')).map(text => withPublicity(text, true)));
  return {
    presets: texts.filter(text => !isHomework(text)).map(presetTag),
    setAside: texts.filter(isHomework),
  };
}
