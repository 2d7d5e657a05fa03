import {memo, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Provider} from 'react-redux';
import DynamicItem from '@/app/cells/timeline/DynamicItem';
import {registerCells} from '@/app/components/lists/cellRegistry';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import type {AppStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {action} from '@/packages/common/actions';
import {withCacheClear} from '@/packages/common/callbacks';
import {TimelineContainer} from '@/packages/content/containers/TimelineContainer';
import {Feed} from '@/packages/content/model/records/feed/Feed';

const USER = 'u1';
const COUNT = 2000;

let renderCount = 0;
let mountedStore: AppStore;

const Entry = memo((row: any) => {
  renderCount += 1;
  return (
    <View testID="row">
      <DynamicItem {...row} />
    </View>
  );
});
registerCells({moments: Entry});

function storeWithEntries(): AppStore {
  const store = createAppStore();
  const numbers = Array.from({length: COUNT}, (_, n) => n);
  const feeds = numbers.map(n => new Feed({id: `f${n}`, title: `第 ${n} 篇`, active: 1, creatorId: USER}));
  const datas = numbers.map(n => ({id: `s${n}`, feedId: `f${n}`, sourceId: USER, type: 'repostFeed', message: '好看'}));
  store.dispatch(action('ADD_FEEDLIST_DATAS', {feeds}));
  store.dispatch(action('ADD_USER_PERSONAL_TIMELINE_DATAS', {userId: USER, datas, pagingMode: 'pageLoad'}));
  mountedStore = store;
  return store;
}

const pageConfig = {listPropName: 'datas', location: 'moments', isSelf: true} as const;

/** A user's own timeline with 2000 entries. */
export function Moments() {
  const [store] = useState(storeWithEntries);
  return (
    <Provider store={store as any}>
      <View style={styles.box}>
        <TimelineContainer
          fetchType="personal"
          userId={USER}
          component={PageContent<ListPropsOf<typeof TimelineContainer>>}
          pageConfig={pageConfig}
          disableFetchDatas
        />
      </View>
    </Provider>
  );
}

/** Waits until the list renders no more rows. It renders them a few at a time. */
async function untilRendered() {
  for (let last = -1; last !== renderCount; await new Promise(resolve => setTimeout(resolve, 300))) last = renderCount;
}

/** Returns how many entries render when one of them is liked. */
export async function countRendersAfterLike(): Promise<number> {
  await untilRendered();
  renderCount = 0;
  mountedStore.dispatch(withCacheClear(action('LIKE_TIMELINE_SUCCESS', {statusId: 's1', userId: USER})));
  await untilRendered();
  return renderCount;
}

const styles = StyleSheet.create({box: {height: 600, width: PAGE_WIDTH}});
