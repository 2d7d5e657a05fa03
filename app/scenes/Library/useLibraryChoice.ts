import {useRef, useState} from 'react';
import type {SceneProps} from '@/app/router/sceneTable';
import {FeedBankService} from './FeedBankService';
import {type SearchKind, type SortKind, transformSearchKey} from './libraryOptions';
import {getDefaultCurrentTagObject, type ShownRow, switchTagObject, type TagObject} from './tagObjects';
import {useRequest} from './useRequest';

/** The reader's choice of category, tags, search text and order. `onChange` is called after each change. */
export function useLibraryChoice({categoryType, tagObject}: SceneProps['SEARCH_LIBRARY'], onChange: () => void) {
  const [currentCategory, setCurrentCategory] = useState(0);
  const [currentTagObject, setCurrentTagObject] = useState<TagObject>({});
  const [search, setSearch] = useState<{searchKey: string; searchType: SearchKind; sortBy: SortKind}>({
    searchKey: '',
    searchType: 'title',
    sortBy: 'totalSocialCount',
  });
  /** The typed text. It becomes part of the choice with the next call of `choose`. */
  const typedKey = useRef('');

  const categories = useRequest(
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
      // "keyword" needs a search text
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
