import {useEffect, useRef, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {SearchBar} from '@/app/components/SearchBar';
import {TabItem} from '@/app/components/tabs/TabBar';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router/sceneTable';
import {sendAnalysisEvent} from '@/app/services/analytics';
import {searchTypes} from '@/app/services/searchService';
import {SearchHits, type SearchQuery} from './SearchHits';

const tabs = [
  {text: '文章', type: searchTypes.searchArticles, code: 20101, event: '全站搜索-切换文章搜索'},
  {text: '用户', type: searchTypes.searchUsers, code: 20203, event: '全站搜索-切换用户搜索'},
  {text: '专栏', type: searchTypes.searchColumns, code: 20205, event: '全站搜索-切换专栏搜索'},
  {text: '校园', type: searchTypes.searchCampus, code: 20207, event: '全站搜索-切换班级搜索'},
];

/** Searches articles, users, columns, schools and classes on the whole platform. */
export default function SearchModalView({selectIndex = searchTypes.searchArticles}: SceneProps['SEARCH_MODAL']) {
  const [searchType, setSearchType] = useState<number>(selectIndex);
  const [query, setQuery] = useState<SearchQuery>();
  const text = useRef('');
  useEffect(() => hideKeyboard, []);

  function search(type: number) {
    const searchKey = text.current;
    if (!searchKey) return setQuery(undefined);
    const keyword = {event: '全站搜索-搜索关键字', attr: {code: 20201, keyword: searchKey}};
    sendAnalysisEvent(keyword, () => undefined);
    hideKeyboard();
    setQuery(last => ({number: (last?.number ?? 0) + 1, searchKey, searchType: type}));
  }
  function submit() {
    if (!text.current) showToast({text: '请输入内容'});
    search(searchType);
  }
  function changeTab(type: number) {
    setSearchType(type);
    search(type);
  }

  return (
    <View style={styles.page}>
      <SearchBar
        autoFocus
        showBackArrow={osName === 'android'}
        onTextChange={typed => {
          text.current = typed;
        }}
        onSearchBtnClicked={submit}
        onSubmitEditing={submit}
      />
      <View accessibilityRole="tablist" style={styles.tabs}>
        {tabs.map(({text: name, type, code, event}) => (
          <TabItem
            key={type}
            tab={{text: name, analPayload: {code, event}}}
            isActive={type === searchType}
            press={() => changeTab(type)}
            tabStyle={styles.tab}
            underLine={styles.line}
            activeTextStyle={styles.chosen}
          />
        ))}
      </View>
      {query ? <SearchHits key={query.number} {...query} /> : <Text style={styles.hint}>在上方输入关键词开始搜索</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  tabs: {
    height: 43,
    flexDirection: 'row',
    justifyContent: 'space-around',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Colors.BrColor,
  },
  tab: {width: 50},
  line: {width: 50, bottom: 0},
  chosen: {color: Colors.mainTextColor},
  hint: {marginTop: 40, textAlign: 'center', fontSize: Sizes.font16, color: Colors.textB4},
});
