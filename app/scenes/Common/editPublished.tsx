import {openDraft} from '@/app/cells/article/openDraft';
import {hideSheet, showSheet} from '@/app/components/overlays/DialogManager';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {currentScene, open, type SceneProps} from '@/app/router';
import {currentPage} from '@/app/router/navigation';
import {getStore} from '@/app/services/currentStore';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {withPatience} from '@/packages/common/withPatience';
import {resolveConflictDraft} from '@/packages/content/actions/feedDrafts';
import {fetchNewestText} from '@/packages/content/actions/textQuestions';
import {draftById} from '@/packages/content/model/feed/lookups';
import {feedDetailById, feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';
import {activeUserId} from '@/packages/user/selectors/session';

type Editing = SceneProps['PUBLISH_ARTICLE'];

/** Goes on with the newest text, or with what its editor wrote last and didn't publish. */
export async function editPublished(feedId: string, given: Editing & {type?: 'replace'} = {}) {
  const {dispatch, getState} = getStore();
  const page = currentPage();
  const scene = currentScene()?.id;
  const writer = activeUserId(getState());
  showSheet(<LoadingOverlay />);
  await withPatience(dispatch(fetchNewestText({feedId})).catch(() => undefined));
  // with another page the sheet has gone, and what is up now is that one's
  if (currentPage() !== page) return;
  hideSheet();
  if (currentScene()?.id !== scene || activeUserId(getState()) !== writer) return;

  if (draftById(getState(), feedId).draftId) {
    return openDraft(feedDraftDetailInfoById(getState(), feedId), {
      resolveConflictDraft: choice => dispatch(resolveConflictDraft(choice)),
      given,
    });
  }
  const feed = feedDetailById(getState(), feedId);
  // an empty page would be saved over a text that hasn't come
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
