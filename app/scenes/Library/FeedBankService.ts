import {fetchFeedBankCategories, fetchFeedBankCategoryTags} from '@/packages/content/api/feedSearches';

/** Requests the categories and tags of the article library. */
export const FeedBankService = {fetchFeedBankCategories, fetchFeedBankCategoryTags};
