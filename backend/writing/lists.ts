import type {FeedPage, FeedType, Paging} from '@/packages/common/contract/feedShapes';
import type {Reader} from '../context';
import type {Row} from '../database';
import {byHighest, pageOf} from '../paging';
import {authorsOf, rawFeed} from './answers';

type Feed = Row<'Feed'>;

export const latestPublished = (feeds: Feed[]) => byHighest(feeds, ({pubTime}) => pubTime);

export const ofType = (feeds: Feed[], type?: FeedType) => (type ? feeds.filter(feed => feed.feedType === type) : feeds);

const searched =
  (textOf: (title: string, abstract: string) => string) =>
  (feeds: Feed[], searchKey = '') => {
    const wanted = searchKey.trim().toLowerCase();
    return feeds.filter(({title, abstract, active}) =>
      textOf(title, active === 1 ? abstract : '')
        .toLowerCase()
        .includes(wanted),
    );
  };

/** Those whose title, or text of a one-line post, holds the words looked for. */
export const titled = searched((title, abstract) => title || abstract);

/** What clients find among one's own texts: by the title or the abstract. */
export const holding = searched((title, abstract) => `${title}\n${abstract}`);

export function feedPage(reader: Reader, feeds: Feed[], paging: Paging): FeedPage {
  const page = pageOf(feeds, paging);
  return {
    feedList: page.map(feed => rawFeed(reader, feed)),
    userList: authorsOf(reader, page),
    totalCnt: feeds.length,
  };
}
