import {type Ref, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router/sceneTable';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {ContributeSearchContainer} from '@/packages/content/containers/ContributeSearchContainer';
import {HomeworkSubmitContainer} from '@/packages/content/containers/HomeworkSubmitContainer';
import {HandInSearchList} from '../../Corpus/homework/HandInSearchList';
import {searchHint} from '../../Corpus/homework/handInLists';
import {ContributeSearchList} from './ContributeSearchList';
import {SearchHeadView} from './SearchHeadView';

type SearchProps = SceneProps['GROUP_SEARCH_CONTRIBUTE_VIEW'];

/** Searches the user's own articles, to contribute one to a group or hand it in as homework. */
export default function GroupSearchContributeView(props: SearchProps) {
  const {site, searchType, feedType = '', onLeave} = props;
  const [searchValue, setSearchValue] = useState('');
  const list = useRef<{loadMoreDatas(): Promise<void>}>(null);
  const isHomework = searchType === 'classSite';

  const leaving = useRef(onLeave);
  leaving.current = onLeave;
  useEffect(() => () => leaving.current?.(), []);

  const backgroundColor = site?.subType === CLASS_SITE ? Colors.navBarColorGreen : Colors.text81f0;
  const List = isHomework ? HomeworkList : ContributeList;
  return (
    <View style={styles.page}>
      <SearchHeadView
        placeholder={searchHint(isHomework ? feedType : '公开文章')}
        containerStyle={{backgroundColor}}
        callbackDate={setSearchValue}
        onSubmitEditing={() => list.current?.loadMoreDatas()}
      />
      <List {...props} searchKey={searchValue} list={list} />
    </View>
  );
}

interface ListProps extends SearchProps {
  searchKey: string;
  list: Ref<any>;
}

function ContributeList({site, destination, groupId = '', activeUserId, isGroupAdmin, searchKey, list}: ListProps) {
  return (
    <ContributeSearchContainer
      ref={list}
      component={ContributeSearchList}
      getSearchFeeds
      groupType={site?.subType as GroupSubType}
      activeUserId={activeUserId}
      isGroupAdmin={isGroupAdmin}
      searchKey={searchKey}
      destination={{groupId: site?.id || destination?.groupId || groupId}}
      feedOwner={{userId: activeUserId}}
    />
  );
}

const HomeworkList = ({dataType = 'publicFeed', isHaveCorpus, groupId = '', group, searchKey, list}: ListProps) => (
  <HomeworkSubmitContainer
    ref={list}
    component={HandInSearchList}
    dataType={dataType}
    isHaveCorpus={isHaveCorpus}
    groupId={groupId}
    group={group}
    searchKey={searchKey}
  />
);

const styles = StyleSheet.create({page: {flex: 1, backgroundColor: Colors.bgColor}});
