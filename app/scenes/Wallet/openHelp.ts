import {HELP_ARTICLES} from '@/app/environment';
import {open} from '@/app/router';

/** Opens the article that explains a page. */
export const openHelp = (about: keyof typeof HELP_ARTICLES) =>
  open('FEED_DETAIL', {feedType: 'article', feedId: HELP_ARTICLES[about]});
