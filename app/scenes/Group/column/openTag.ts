import {open} from '@/app/router';
import {runCloudFunc} from '@/app/services/cloud';

/** Opens what the resource library has for a tag of a column, or else the articles with that tag. */
export async function openTag(tag: string, groupId: string, isShowing: () => boolean) {
  const found = await runCloudFunc('wexaFetchMatchedLibTags', {groupId, tagName: tag}).catch(() => undefined);
  if (!isShowing()) return;
  const {category, ...tagObject} = found ?? {};
  if (category) open('SEARCH_LIBRARY', {categoryType: category, tagObject: tagObject as {[row: string]: string}});
  else open('FEED_TAGS_LIST', {tag});
}
