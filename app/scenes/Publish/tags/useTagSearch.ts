import {useEffect, useRef, useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {SearchAllTagsConfig, TagTabsConfig} from '@/app/constants/AppConfigTables';
import {outcome} from '@/packages/common/outcome';
import {fetchSearchTags, PAGE_SIZE} from './PublishTagService';
import type {Tag, TagsOfKind} from './tagTypes';

const ALL = 0;
const TAB_SHOWS = 10;

interface Found {
  /** Results of the first tab, which searches all kinds. */
  sections: TagsOfKind[];
  tags: Tag[];
  /** The number of the last loaded page. */
  page: number;
  /** The searched text, which the results highlight. After a failed search it stays that of the old results. */
  keyword: string;
  state?: 'searched' | 'failed';
}

const nothing: Found = {sections: [], tags: [], page: 0, keyword: ''};

type Kind = keyof typeof SearchAllTagsConfig;
type Answer = {data: Tag[]; sections: {[key: string]: TagsOfKind}};

const sectionsOf = ({sections}: Answer): TagsOfKind[] =>
  Object.values(sections)
    .filter(({data}) => data.length)
    .map(section => ({...section, ...SearchAllTagsConfig[section.type as Kind]}));

/** Searches in the active tab; each tab keeps its results. */
export function useTagSearch(params: {feedId?: string; activeUserId?: string}) {
  const [activeTab, setActiveTab] = useState(ALL);
  const [found, setFound] = useState<Found[]>(() => TagTabsConfig.map(() => nothing));
  const [isLoading, setLoading] = useState(false);
  const own = useRef({
    typed: '',
    underWay: undefined as {tab: number; page: number; searchKey: string} | undefined,
    endMore: () => {},
    isOpen: true,
    timer: undefined as ReturnType<typeof setTimeout> | undefined,
  });

  useEffect(() => {
    const page = own.current;
    page.isOpen = true;
    return () => {
      page.isOpen = false;
      clearTimeout(page.timer);
    };
  }, []);

  const fetch = async (tab: number, page: number, searchKey = own.current.typed) => {
    const {underWay, endMore} = own.current;
    if (!searchKey) return showToast({text: '请输入关键字'});
    // a new search replaces a running request; a further page or a repeated search doesn't
    const isRepeated = underWay?.page === 0 && underWay.tab === tab && underWay.searchKey === searchKey;
    if (underWay && (page > 0 || isRepeated)) return;
    const asked = {tab, page, searchKey};
    own.current.underWay = asked;
    if (page === 0) {
      endMore();
      setLoading(true);
    }
    const type = tab === ALL ? undefined : (TagTabsConfig[tab].type as Kind);
    const result = await outcome(fetchSearchTags, {...params, searchKey, type, page});
    if (!own.current.isOpen || own.current.underWay !== asked) return;
    own.current.underWay = undefined;
    setLoading(false);
    // the old results stay visible, so a toast must say that the search failed
    if (!result.ok && (found[tab].tags.length || found[tab].sections.length)) showToast({text: '网络错误'});
    setFound(all =>
      all.map((held, index) => (index === tab ? after(held, asked, result.ok ? result.value : undefined) : held)),
    );
  };

  const changeTab = (tab: number) => {
    setActiveTab(tab);
    clearTimeout(own.current.timer);
    own.current.timer = setTimeout(() => fetch(tab, 0), TAB_SHOWS);
  };

  const shown = found[activeTab];
  return {
    activeTab,
    isLoading,
    found: shown,
    hasMore: shown.tags.length > 0 && shown.tags.length % PAGE_SIZE === 0,
    changeTab,
    changeKeyword(text: string) {
      own.current.typed = text;
    },
    search: () => fetch(activeTab, 0),
    // continues with the searched text, even if the field has changed since
    loadMore: () => {
      const isGivenUp = new Promise<void>(resolve => {
        own.current.endMore = resolve;
      });
      return Promise.race([fetch(activeTab, shown.page + 1, shown.keyword), isGivenUp]);
    },
  };
}

function after(held: Found, {page, searchKey: keyword}: {page: number; searchKey: string}, answer?: Answer): Found {
  if (!answer) return {...held, state: 'failed'};
  const tags = page === 0 ? answer.data : [...held.tags, ...answer.data];
  return {sections: sectionsOf(answer), tags, page, keyword, state: 'searched'};
}
