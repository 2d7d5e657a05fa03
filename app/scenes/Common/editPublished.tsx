import {fetchLatestText, openDraft} from '@/app/cells/article/openDraft';
import {showToast} from '@/app/components/overlays/Toast';
import {open, type SceneProps} from '@/app/router';
import {getStore} from '@/app/services/currentStore';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {resolveConflictDraft} from '@/packages/content/actions/feedDrafts';
import {draftById} from '@/packages/content/model/feed/lookups';
import {feedDetailById, feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';

type Editing = SceneProps['PUBLISH_ARTICLE'];

/** Opens the editor with the newest text of an article, or with the user's unpublished draft for it. */
export async function editPublished(feedId: string, given: Editing & {type?: 'replace'} = {}) {
  if (!(await fetchLatestText(feedId))) return;
  const {dispatch, getState} = getStore();
  if (draftById(getState(), feedId).draftId) {
    return openDraft(feedDraftDetailInfoById(getState(), feedId), {
      resolveConflictDraft: choice => dispatch(resolveConflictDraft(choice)),
      given,
    });
  }
  const feed = feedDetailById(getState(), feedId);
  // without the loaded text the editor would start empty, and saving would empty the article
  if (!feed.content) return showToast({text: '网络错误'});
  open('PUBLISH_ARTICLE', {
    isDraft: false,
    category: feed.category,
    subCategory: feed.subCategory,
    isGlobal: feed.isGlobal,
    feedId,
    publishedId: feed.articleId,
    isLocalFeed: true,
    operType: 'update',
    privacy: feed.privacy || false,
    defaultCover: {url: feed.cover},
    defaultTitle: feed.title,
    defaultContent: formatHtml(feed.content),
    defaultWordCount: feed.wordCount,
    feedCreator: feed.creator,
    feedCreatorDetail: feed.creatorDetail,
    tags: [...(feed.tags ?? [])],
    ctrbTags: feed.ctrbTags || [],
    ...given,
  });
}
