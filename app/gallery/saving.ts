import {createAppStore} from '@/app/store/createAppStore';
import {readSlice, serializeSlice} from '@/app/store/savedSlice';
import {action} from '@/packages/common/actions';
import {feedTransformer} from '@/packages/content/model/persistTransforms';
import {Article} from '@/packages/content/model/records/feed/Article';
import {Feed} from '@/packages/content/model/records/feed/Feed';
import {Status} from '@/packages/content/model/records/feed/Status';

const ROUNDS = 31;
const TRANSFORMS = [feedTransformer()];
const CREATED_AT = '2026-05-04T08:00:00.000Z';

async function median(work: (round: number) => Promise<unknown>): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    const begin = performance.now();
    await work(round);
    times.push(performance.now() - begin);
  }
  return times.sort((one, other) => one - other)[Math.floor(ROUNDS / 2)];
}

/** Returns a store with the given number of articles, each in a group's list. */
function storeWithArticles(articles: number) {
  const store = createAppStore();
  const datas = Array.from({length: articles}, (_, n) => ({
    status: new Status({
      id: `status of article ${n}`,
      content: `article number ${n}`,
      type: 'postFeed',
      inboxType: 'groupFeed',
      source: `author number ${n % 50}`,
      group: `group number ${n % 20}`,
      contributor: `author number ${n % 50}`,
      metadataId: `metadata of article ${n}`,
      messageId: n + 1,
      createdAt: CREATED_AT,
      updatedAt: CREATED_AT,
    }),
    feed: new Feed({id: `f${n}`, articleId: `a${n}`, title: `第 ${n} 篇`, active: 1}),
    article: new Article({id: `a${n}`, title: `第 ${n} 篇`, content: '<p>正文</p>'}),
  }));
  store.dispatch(action('ADD_STATUSLIST_DATAS', {datas}));
  return store;
}

/** Returns the milliseconds for serializing the feed slice after one of its articles has changed. */
export async function benchmarkSaving(articles: number): Promise<number> {
  const store = storeWithArticles(articles);
  return median(async round => {
    store.dispatch(action('INCR_FEED_READ_COUNT', {feedId: 'f1', readCount: round}));
    const text = await serializeSlice(store.getState(), 'feed', TRANSFORMS);
    // reading a character makes the engine join the parts of the text, as the storage would
    if (text.at(-1) !== '}') throw new Error('The feed slice was not serialized');
  });
}

/** Returns the milliseconds for restoring the given number of articles into a new store. */
export async function benchmarkRestoring(articles: number): Promise<number> {
  const text = await serializeSlice(storeWithArticles(articles).getState(), 'feed', TRANSFORMS);
  return median(async () => {
    const store = createAppStore();
    const feed = (await readSlice(text, 'feed', TRANSFORMS))?.value;
    store.dispatch(action('REHYDRATE', {feed}));
    if (store.getState().feed.statusById.size !== articles) throw new Error('Not all articles were restored');
  });
}
