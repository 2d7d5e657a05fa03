import {useEffect, useRef, useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {MAX_TAGS} from '@/packages/common/contract/limits';
import {isAmong, publicPresets, type Tag, type TagsOfKind, toCtrbTags, withCurrentNames} from './tagTypes';

interface Chosen {
  source?: string;
  ctrbTags?: string[];
  disableCancelCtrbTags?: boolean;
  searchTag?: {type: string; data: Tag};
}

/** Puts a tag from the search first in the sections of its kind, unless a section already has it. */
function withSearched(sections: TagsOfKind[], tag: Tag): TagsOfKind[] {
  let isHeld = false;
  return sections.map(section => {
    if (section.type !== tag.type) return section;
    isHeld ||= isAmong(section.data, tag);
    return isHeld ? section : {...section, data: [tag, ...section.data]};
  });
}

const withoutSearched = (sections: TagsOfKind[], {type, objectId}: Tag): TagsOfKind[] =>
  sections.map(section =>
    section.type === type
      ? {...section, data: section.data.filter(tag => tag.objectId !== objectId || tag.from !== 'search')}
      : section,
  );

/** The groups of a public article: the existing ones and those that its author chooses. */
export function useSubmissionTags({source, ctrbTags, disableCancelCtrbTags, searchTag}: Chosen) {
  const [{presets, setAside}] = useState(() => publicPresets(ctrbTags));
  const [recommendTags, setRecommendTags] = useState<TagsOfKind[]>([]);
  // without this section in the response the user has no classes
  const classes = recommendTags.find(({dataKey}) => dataKey === 'myClassSiteData')?.data ?? [];
  // a class that the author has left accepts no new article, but an existing one can still be removed from it
  const isAccepted = (tag: Tag) =>
    source === 'submissionManager' ||
    tag.type !== 'classSite' ||
    tag.from === 'search' ||
    !recommendTags.length ||
    isAmong(classes, tag);
  const defaultTags = disableCancelCtrbTags ? presets.filter(isAccepted) : noTags;
  const [chosenTags, setSelectTags] = useState(disableCancelCtrbTags ? noTags : presets);
  const selectTags = chosenTags.filter(isAccepted);
  const allTags = withCurrentNames([...defaultTags, ...selectTags], recommendTags);

  const toggleSelectTag = (type: string, data: Tag) => {
    const tag = {...data, type};
    const isSearched = tag.from === 'search';
    if (isAmong(defaultTags, tag)) return showToast({text: '标签已投稿不可取消'});
    if (isAmong(selectTags, tag)) {
      if (isSearched) setRecommendTags(withoutSearched(recommendTags, tag));
      return setSelectTags(selectTags.filter(({objectId}) => objectId !== tag.objectId));
    }
    if (allTags.length >= MAX_TAGS.article) return showToast({text: '标签已达上限'});
    if (isSearched) setRecommendTags(withSearched(recommendTags, tag));
    setSelectTags([...selectTags, tag]);
  };

  const handled = useRef<object>(undefined);
  useEffect(() => {
    if (!searchTag || searchTag === handled.current) return;
    handled.current = searchTag;
    toggleSelectTag(searchTag.type, searchTag.data);
  });

  return {
    selectTags,
    allTags,
    recommendTags,
    setRecommendTags,
    toggleSelectTag,
    /** The `ctrbTags` to send. */
    chosen: () => [...toCtrbTags(allTags), ...setAside],
  };
}

const noTags: Tag[] = [];
