import {type Ref, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {DropLabel, DropMenu} from '@/app/components/menus/DropMenu';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {useHandle} from '@/app/components/useHandle';
import {ListViewLocations} from '@/app/constants/listLocations';
import {identityNames, identityValues} from '@/app/constants/RankBoardConfig';
import {Colors} from '@/app/constants/Theme';
import {ContentFlowContainer} from '@/packages/content/containers/ContentFlowContainer';
import type {FindTabHandle} from './findTabs';
import {NewestOnlyToggle} from './NewestOnlyToggle';

interface FindNewReleaseTabProps {
  tabIndex: number;
  activeTab: number;
  ref?: Ref<FindTabHandle>;
}

/** The newest articles of all users. They are loaded when the tab is first shown. */
export function FindNewReleaseTab({tabIndex, activeTab, ref}: FindNewReleaseTabProps) {
  const [isLoaded, setLoaded] = useState(false);
  const isShown = tabIndex === activeTab;
  useEffect(() => {
    if (isShown) setLoaded(true);
  }, [isShown]);
  return <View style={styles.page}>{(isLoaded || isShown) && <NewReleases ref={ref} />}</View>;
}

const identities = identityNames.map((text, index) => ({text, value: identityValues[index]}));

function NewReleases({ref}: Pick<FindNewReleaseTabProps, 'ref'>) {
  const [isShowMenu, showMenu] = useState(false);
  const [identity, setIdentity] = useState(identities[0]);
  const {isNewest, handleRefreshState, handleRefreshDone} = useMode();
  const refreshList = useRef<() => unknown>(undefined);
  useHandle(ref, {refreshDatas: () => refreshList.current?.()});
  return (
    <>
      <View style={styles.bar}>
        <DropLabel text={identity.text} isOpen={isShowMenu} onPress={() => showMenu(!isShowMenu)} />
        <NewestOnlyToggle refreshState={handleRefreshState} />
      </View>
      <Divider />
      <View style={styles.page}>
        <FindNewReleaseList
          key={String(isNewest)}
          {...(isNewest ? LAST_PUBLISHED : LAST_UPDATED)}
          category={identity.value}
          handleRefreshDone={handleRefreshDone}
          handleRefreshDataFuncCallback={refresh => {
            refreshList.current = refresh;
          }}
        />
        {isShowMenu && (
          <DropMenu
            choices={identities}
            selected={identity.text}
            onSelect={chosen => {
              setIdentity(chosen);
              // selecting the current entry leaves the menu open
              showMenu(chosen === identity);
            }}
            onClose={() => showMenu(false)}
          />
        )}
      </View>
    </>
  );
}

/** Whether the list shows only newly published articles. A change during a load takes effect after the load. */
function useMode() {
  const [isNewest, setNewest] = useState(false);
  const curNewest = useRef(false);
  const isSubmiting = useRef(false);
  return {
    isNewest,
    handleRefreshState(wanted: boolean) {
      curNewest.current = wanted;
      if (isSubmiting.current || wanted === isNewest) return;
      isSubmiting.current = true;
      setNewest(wanted);
    },
    handleRefreshDone() {
      isSubmiting.current = false;
      setNewest(curNewest.current);
    },
  };
}

const LAST_UPDATED = {
  type: 'LAST_UPDATED_FEED',
  timeType: 'replyTime',
  from: {source: 'ranking', subSource: 'lastUpdated'},
} as const;
const LAST_PUBLISHED = {
  type: 'ORIGINAL',
  timeType: 'pubTime',
  from: {source: 'ranking', subSource: 'lastPublished'},
} as const;

interface FindNewReleaseListProps
  extends Pick<typeof LAST_UPDATED | typeof LAST_PUBLISHED, 'type' | 'timeType' | 'from'> {
  category: string;
  /** Called after every load, even a failed one. */
  handleRefreshDone: () => void;
  handleRefreshDataFuncCallback: (refreshDatas: () => unknown) => void;
}

const FindNewReleaseList = ({handleRefreshDone, handleRefreshDataFuncCallback, ...list}: FindNewReleaseListProps) => (
  <ContentFlowContainer
    key={list.type + list.category}
    component={PageContent<ListPropsOf<typeof ContentFlowContainer, 'from'>>}
    {...list}
    refreshDataFuncCallback={handleRefreshDataFuncCallback}
    pageConfig={{
      listPropName: 'datas',
      hideSeperator: true,
      showCommentTime: true,
      refreshDataDone: handleRefreshDone,
      analPayload: {code: 20113, event: '发现首页-浏览文章'},
      location: ListViewLocations.FIND_INDEX_NEW_RELEASE,
      listCellOpers: {},
      listCellProps: {from: 'from'},
    }}
  />
);

const styles = StyleSheet.create({
  page: {flex: 1, width: PAGE_WIDTH},
  bar: {flexDirection: 'row', justifyContent: 'space-between', backgroundColor: Colors.white},
});
