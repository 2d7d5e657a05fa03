import {useRef, useState} from 'react';
import type {SceneProps} from '@/app/router/sceneTable';
import {FeedBankService} from './FeedBankService';
import {type SearchKind, type SortKind, transformSearchKey} from './libraryOptions';
import {getDefaultCurrentTagObject, type ShownRow, switchTagObject, type TagObject} from './tagObjects';
import {useAnswer} from './useAnswer';

/** What the reader wants to see of the library, and how he changes it; `onChange` hears of every new choice. */
export function useLibraryChoice({categoryType, tagObject}: SceneProps['SEARCH_LIBRARY'], onChange: () => void) {
  const [currentCategory, setCurrentCategory] = useState(0);
  const [currentTagObject, setCurrentTagObject] = useState<TagObject>({});
  const [search, setSearch] = useState<{searchKey: string; searchType: SearchKind; sortBy: SortKind}>({
    searchKey: '',
    searchType: 'title',
    sortBy: 'totalSocialCount',
  });
  /** What is typed counts with the next choice. */
  const typedKey = useRef('');

  const categories = useAnswer(
    () => FeedBankService.fetchFeedBankCategoryTags({}),
    answer => {
      const index = answer.findIndex(({type}) => type === categoryType);
      setCurrentCategory(index);
      setCurrentTagObject(getDefaultCurrentTagObject(answer[index], tagObject));
    },
  );
  const generalCategory = categories.answer ?? [];
  const category = generalCategory[currentCategory];

  function choose(changes: Partial<typeof search>) {
    setSearch(old => {
      const next = {...old, searchKey: typedKey.current, ...changes};
      // nothing can be sorted by a text that was taken away
      return next.searchKey || next.sortBy !== 'keyword' ? next : {...next, sortBy: 'totalSocialCount'};
    });
    onChange();
  }
  return {
    categories: {...categories, answer: generalCategory},
    currentCategory,
    category,
    choice: {...search, category: category?.type ?? 'all', tagObject: currentTagObject},

    switchCategory(index: number) {
      setCurrentCategory(index);
      setCurrentTagObject(getDefaultCurrentTagObject(generalCategory[index]));
      choose({});
    },
    switchTag(row: ShownRow, tag: string) {
      setCurrentTagObject(old => switchTagObject(category, old, row, tag));
      onChange();
    },
    switchSearchType: (searchType: SearchKind) => choose({searchType}),
    switchOrderType: (sortBy: SortKind) => choose({sortBy}),
    handleChangeSearchKey(text: string, cleared?: boolean) {
      typedKey.current = transformSearchKey(text);
      if (cleared) choose({sortBy: 'totalSocialCount'});
    },
    handleInputSearch: (_: string, isEmpty: boolean) => choose({sortBy: isEmpty ? 'totalSocialCount' : 'keyword'}),
  };
}
