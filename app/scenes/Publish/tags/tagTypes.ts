import type {ImageSourcePropType} from 'react-native';
import type {PublishTarget} from '@/packages/common/contract/publishTags';
import {isHomework, parseContribution, withoutDuplicates, withVisibility} from '../contributions';

/** A group that an article can be contributed to. Tags with the same `objectId` are equal. */
export interface Tag extends Partial<Omit<PublishTarget, 'corpuses'>> {
  objectId: string;
  corpuses?: Tag[];
  /** "search" if the tag was chosen on the search page. */
  from?: string;
  /** The kind of the group: see `Contribution`. */
  type?: string;
  active?: string;
  /** The id of a corpus's class. */
  parentId?: string;
}

export interface TagsOfKind {
  type: string;
  title?: string;
  icon?: ImageSourcePropType;
  data: Tag[];
  /** The response's field for recommended tags, such as "myClassSiteData". */
  dataKey?: string;
}

/** Props that all pages pass to their tag rows. */
export interface TagRowProps {
  selectTags?: Tag[];
  /** The expanded row: see `keyOfRow`. */
  openTagItem?: string;
  toggleSelectTag?: (type: string, tag: Tag) => void;
  toggleOpenTag?: (type: string, index: number, isOpen: boolean) => void;
}

export const keyOfRow = (type: string, index: number) => `${type}_${index}`;

export const isAmong = (tags: Tag[], {objectId}: Pick<Tag, 'objectId'>) => tags.some(tag => tag.objectId === objectId);

/** Takes the current names of chosen tags from `sections`, because groups can be renamed. */
export const withCurrentNames = (tags: Tag[], sections: TagsOfKind[]): Tag[] =>
  tags.map(tag => {
    const now = sections.flatMap(({data}) => data).find(({objectId}) => objectId === tag.objectId);
    return now ? {...tag, name: now.name, ctrbTag: now.ctrbTag} : tag;
  });

/** Makes a tag from a contribution that the article already has. */
export function toPresetTag(ctrbTag: string): Tag {
  const {kind, id, isPublic, name} = parseContribution(ctrbTag);
  return {type: kind, objectId: id.split(':')[0], ctrbTag, active: isPublic ? '1' : '0', name};
}

/** The `ctrbTags` of these tags, one for each group; the first wins. */
export function toCtrbTags(tags: Tag[]): string[] {
  const byGroup = new Map<string, string>();
  for (const {objectId, ctrbTag} of tags) if (ctrbTag && !byGroup.has(objectId)) byGroup.set(objectId, ctrbTag);
  return [...byGroup.values()];
}

/**
 * Marks an article's contributions as public. `setAside` is homework, which can't be deselected and is sent unchanged.
 */
export function publicPresets(ctrbTags: string[] = []) {
  const texts = withoutDuplicates(ctrbTags.filter(text => text.includes('_')).map(text => withVisibility(text, true)));
  return {
    presets: texts.filter(text => !isHomework(text)).map(toPresetTag),
    setAside: texts.filter(isHomework),
  };
}
