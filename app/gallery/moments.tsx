import {memo, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Provider} from 'react-redux';
import DynamicItem from '@/app/cells/timeline/DynamicItem';
import {registerCells} from '@/app/components/lists/cellRegistry';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListOf} from '@/app/components/lists/pageConfig';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import type {AppStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {action} from '@/packages/common/actions';
import {changed} from '@/packages/common/callbacks';
import {TimelineContainer} from '@/packages/content/containers/TimelineContainer';
import {Feed} from '@/packages/content/model/records/feed/Feed';

const USER = 'u1';
const COUNT = 2000;

let drawn = 0;
let shown: AppStore;

const Entry = memo((row: any) => {
  drawn += 1;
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
  shown = store;
  return store;
}

const pageConfig = {listPropName: 'datas', location: 'moments', isSelf: true} as const;

/** What somebody did in many years. */
export function Moments() {
  const [store] = useState(storeWithEntries);
  return (
    <Provider store={store as any}>
      <View style={styles.box}>
        <TimelineContainer
          fetchType="personal"
          userId={USER}
          component={PageContent<ListOf<typeof TimelineContainer>>}
          pageConfig={pageConfig}
          disableFetchDatas
        />
      </View>
    </Provider>
  );
}

/** A list draws its rows a few at a time. */
async function quiet() {
  for (let last = -1; last !== drawn; await new Promise(resolve => setTimeout(resolve, 300))) last = drawn;
}

/** Answers how many entries are drawn when one that shows is liked. */
export async function entriesDrawnByLike(): Promise<number> {
  await quiet();
  drawn = 0;
  shown.dispatch(changed(action('LIKE_TIMELINE_SUCCESS', {statusId: 's1', userId: USER})));
  await quiet();
  return drawn;
}

const styles = StyleSheet.create({box: {height: 600, width: PAGE_WIDTH}});
