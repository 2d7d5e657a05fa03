import type {FeedPage, FeedType, Paging} from '@/packages/common/contract/feedShapes';
import type {ReadContext} from '../context';
import type {Row} from '../database';
import {pageOf, sortHighestFirst} from '../paging';
import {authorsOf, rawFeed} from './responses';

type Feed = Row<'Feed'>;

export const sortLatestPublishedFirst = (feeds: Feed[]) => sortHighestFirst(feeds, ({pubTime}) => pubTime);

export const feedsOfType = (feeds: Feed[], type?: FeedType) =>
  type ? feeds.filter(feed => feed.feedType === type) : feeds;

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

/** The articles whose title contains the search key. For one-line posts, which have no title, their text counts. */
export const searchTitles = searched((title, abstract) => title || abstract);

/** The articles whose title or abstract contains the search key. Used when users search their own articles. */
export const searchTitlesAndAbstracts = searched((title, abstract) => `${title}\n${abstract}`);

export function feedPage(reader: ReadContext, feeds: Feed[], paging: Paging): FeedPage {
  const page = pageOf(feeds, paging);
  return {
    feedList: page.map(feed => rawFeed(reader, feed)),
    userList: authorsOf(reader, page),
    totalCnt: feeds.length,
  };
}
