import {memo} from 'react';
import {AppRegistry} from 'react-native';
import {Provider} from 'react-redux';
import {CompactArticle} from '@/app/cells/article/CompactArticle';
import {registerCells} from '@/app/components/lists/cellRegistry';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import type {AppStore} from '@/app/services/currentStore';
import {action} from '@/packages/common/actions';
import {FeedListContainer} from '@/packages/content/containers/FeedListContainer';

let renderCount = 0;

const Row = memo((cell: any) => {
  renderCount += 1;
  return <CompactArticle cell={cell} />;
});
registerCells({mounted: Row});

const pageConfig = {listPropName: 'datas', location: 'mounted'} as const;

const Lists = ({store, rows}: {store: AppStore; rows: number}) => (
  <Provider store={store as any}>
    {(['tagFeed', 'userFeed'] as const).map(dataType => (
      <FeedListContainer
        key={dataType}
        dataType={dataType}
        tagName="诗"
        userId="u1"
        component={PageContent<ListPropsOf<typeof FeedListContainer>>}
        pageConfig={pageConfig}
        disableFetchDatas
        initialNumToRender={rows}
      />
    ))}
  </Provider>
);
AppRegistry.registerComponent('mounted', () => Lists);

const frame = () => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)));

/**
 * Mounts two lists with the first articles of a store. The returned `countRowRenders` runs `work`, and returns how many
 * rows render because of that.
 */
export async function mountRows(store: AppStore, rows: number) {
  const feeds = Array.from({length: rows}, (_, n) => ({id: `f${n}`}));
  store.dispatch(action('ADD_TAG_FEEDS', {tagName: '诗', feeds}));
  store.dispatch(action('ADD_USER_FEEDS', {userId: 'u1', feedType: 'article', datas: feeds.map(feed => ({feed}))}));
  const rootTag = document.body.appendChild(document.createElement('div'));
  rootTag.style.display = 'none';
  const countRowRenders = async (work: () => void) => {
    renderCount = 0;
    work();
    for (let last = -1; last !== renderCount; await frame()) last = renderCount;
    return renderCount;
  };
  renderCount = 0;
  AppRegistry.runApplication('mounted', {rootTag: rootTag as any, initialProps: {store, rows}});
  // the lists render their rows in steps
  for (let frames = 0; renderCount < 2 * rows && frames < 200; frames += 1) await frame();
  const mounted = renderCount;
  return {mounted, countRowRenders};
}
