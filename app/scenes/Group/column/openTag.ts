import {open} from '@/app/router';
import {runCloudFunc} from '@/app/services/cloud';

/** Opens the article library at the category of a tag. For a tag without a category, opens the list of its articles. */
export async function openTag(tagName: string, holder: {feedId: string} | {groupId: string}, isShowing: () => boolean) {
  const found = await runCloudFunc('wexaFetchMatchedLibTags', {...holder, tagName}).catch(() => undefined);
  if (!isShowing()) return;
  const {category, ...tagObject} = found ?? {};
  if (category) open('SEARCH_LIBRARY', {categoryType: category, tagObject: tagObject as {[row: string]: string}});
  else open('FEED_TAGS_LIST', {tag: tagName});
}
