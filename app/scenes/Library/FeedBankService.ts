import {fetchFeedBankCategories, fetchFeedBankCategoryTags} from '@/packages/content/api/feedSearches';

/** What the article library is divided into. */
export const FeedBankService = {fetchFeedBankCategories, fetchFeedBankCategoryTags};
