import {chooseVersion, editorProps} from '@/app/cells/article/openDraft';
import {failureText} from '@/app/cells/runWithToast';
import type {PublishParams, PublishResult} from '@/app/components/Input/RichTextInput/publishEditor';
import {showDialog, showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {Categories, OperTypes, SubCategories} from '@/app/constants/AppConfigTables';
import {osName} from '@/app/platform/os';
import {currentScene, open, pop} from '@/app/router';
import {sendAnalysisEvent} from '@/app/services/analytics';
import {outcome} from '@/packages/common/outcome';
import {withTimeout} from '@/packages/common/withTimeout';
import {isHomework, isSameGroup, parseContribution} from '../contributions';
import {addedTags, warnOfEndedContests} from '../endedContests';
import type {createDraftSaving} from './createDraftSaving';
import type {createEditLock} from './createEditLock';
import {getPrevRoute} from './getPrevRoute';
import {DraftStatus, type PublishPage} from './publishPage';
import {getSubmitValue, validateSubmitValues} from './submitValue';
import {waitForLatestValue} from './waitForLatestValue';

type Saving = ReturnType<typeof createDraftSaving>;
type Completed = ReturnType<typeof completed>;
type Sent = Completed & {knownTags: string[][]};

/** The props that `FEED_DETAIL` gets after a publish. */
export type PublishedArticleProps = Omit<Completed, 'category'> &
  ReturnType<typeof getSubmitValue> &
  Pick<PublishPage['state'], 'category' | 'articleId'> &
  Pick<PublishPage['props'], 'updateFeed'>;

interface Answer {
  feedId?: string;
  /** False for an article that was already public, whatever was requested. */
  privacy?: boolean;
  point?: number;
  toastText?: string;
  activityId?: string;
}

const FAILED = '文章公开发布失败';

/** Milliseconds to wait for picture uploads: enough for a few pictures on a slow network. */
const UNTIL_UPLOADED = 30_000;

const success = (text: string) => showToast({text, type: 'success'});
const withPoints = (text: string, point = 0) => (point > 0 ? `${text}积分+${point}` : text);

/** Fills in what `params` lacks, from the page's props and state. */
function completed({props, state}: PublishPage, params: PublishParams) {
  // a failed hand-in leaves `subCategory` at "homework", but this publish is homework only if `params` says so
  const isHomework = state.operType === OperTypes.CREATE && props.subCategory === SubCategories.HOMEWORK;
  return {
    ...params,
    tags: params.tags ?? props.tags ?? [],
    ctrbTags: params.ctrbTags ?? props.ctrbTags ?? [],
    category: state.category as '',
    subCategory: params.subCategory ?? (isHomework ? undefined : props.subCategory),
    isGlobal: params.isGlobal === true || props.isGlobal === true,
    isDraft: state.isDraft,
    operType: state.operType,
  };
}

/** Waits for picture uploads; returns a message for the user if one has failed. */
async function missingPicture({publishEditor}: PublishPage): Promise<string | undefined> {
  if (!publishEditor || (await withTimeout(publishEditor.uploadPictures(), UNTIL_UPLOADED))) return undefined;
  const {localPath, url} = publishEditor.publishValue.cover;
  return localPath && !url ? '请上传封面图' : '请上传图片';
}

/** Confirms that the article takes part in the activity from whose page the editor was opened. */
async function confirmContribution(groupId: string | undefined, feedId: string | undefined, given: string[]) {
  const scene = currentScene()?.id;
  const running = await warnOfEndedContests(feedId, given);
  // no card over another page that the user has opened meanwhile
  if (!groupId || !running.includes(groupId) || currentScene()?.id !== scene) return;
  showGuidance({
    title: '投稿成功',
    guidanceText: '活动结束后将在该页面更新结果公示\n请耐心等待哦',
    nextText: '确认',
    imageType: 'GUIDANCE_ACTIVITY',
    guidanceType: 'showActivity',
  });
}

/** Publishes the text in the editor with the tags and groups from the publishing steps. */
export function createPublishing(page: PublishPage, saving: Saving, {giveLockBack}: ReturnType<typeof createEditLock>) {
  const currentTags = () => ({...page.props, ...page.chosen}).ctrbTags ?? [];
  /** The groups of the published version that are still chosen. */
  let publishedTags = page.props.ctrbTagsOf(page.state.feedId).filter(tag => currentTags().includes(tag));
  let knownTags = [publishedTags];

  /**
   * Classes in `currentTags` that get the text as homework. They are stored for a retry, because the hand-in may fail.
   */
  const homeworkClasses = (ctrbTags: string[]) =>
    currentTags().filter(
      tag => !isHomework(tag) && ctrbTags.some(other => isHomework(other) && isSameGroup(other, tag)),
    );

  async function handlePublish(params: PublishParams = {}) {
    if (await waitForLatestValue(page)) return doPublishFeed(params);
    showToast({text: '发布失败'});
    params.callback?.();
  }

  async function doPublishFeed(params: PublishParams = {}) {
    // the caller waits for its callback, also when nothing is published
    if (page.isSubmitting || !validateSubmitValues(page)) return params.callback?.();
    page.isSubmitting = true;
    page.setState({isSubmitting: true});
    // copied now, because the pages behind the overlay can still change
    const request = completed(page, params);
    const {tags, ctrbTags} = request;
    knownTags = [...knownTags, currentTags()];
    const {privacy, category} = page.props;
    // a retry starts with these tags and groups, except for notices and activities: their pages can't deselect given
    // groups
    if (category !== Categories.NOTICE && category !== Categories.ACTIVITY) {
      page.chosen = {tags, ctrbTags: [...ctrbTags, ...homeworkClasses(ctrbTags)]};
    }
    const isPrivate = privacy || params.privacy;
    sendAnalysisEvent(
      isPrivate
        ? {event: '写作编辑-选择私密保存', attr: {code: 90105}}
        : {event: '写作编辑-选择公开发布', attr: {code: 90103}},
    );
    saving.noteChange();
    // an unchanged text must be sent too, because its tags and groups may be new
    page.isTouched = true;
    const missing = await missingPicture(page);
    if (missing) return fail(missing, params);
    saving.noteChange();
    saving.storeNow();
    saving.stopTimers();
    const wasPublished = page.state.operType === OperTypes.UPDATE;
    if (privacy && !params.privacy && wasPublished) await updateFeedPrivacyStatus({...request, knownTags});
    else await publishFeedByType({...request, knownTags});
  }

  function end() {
    page.isSubmitting = false;
    const {draftStatus} = page.state;
    // a save that ended during the publish has left the status at `SAVING`
    page.setState({isSubmitting: false, draftStatus: draftStatus === DraftStatus.SAVING ? undefined : draftStatus});
  }

  function fail(text: string, params: PublishParams, error?: unknown) {
    const isOvertaken = error === 'overtaken';
    const isPublic = error === 'public';
    if (!isOvertaken && !isPublic) showToast({text: failureText(error, text)});
    end();
    saving.resume();
    params.callback?.();
    if (isOvertaken) resolveConflict(params);
    // another device has made the article public, so everybody would read the changes: ask first
    if (isPublic) {
      showDialog({
        headerText: '公开发布',
        bodyText: '文章公开发布后不可再转为私密，是否继续？',
        onConfirm: () => page.mounted && doPublishFeed({...params, privacy: false}),
      });
    }
  }

  /** Another device has changed the text: its author chooses a version. If he keeps his own, the publish continues. */
  function resolveConflict(params: PublishParams) {
    const resolve = (choice: {draftId: string; isChooseLocal: boolean}) => {
      // otherwise the rejected text would be saved again
      if (!choice.isChooseLocal) saving.endDraft();
      return page.props.resolveConflictDraft(choice);
    };
    chooseVersion(page.props.storedText(page.textId), resolve, (chosen, isOwn) => {
      // the page may have closed meanwhile
      if (!page.mounted) return;
      if (isOwn) {
        saving.copyDraftIds();
        return doPublishFeed(params);
      }
      // close the publishing steps, which belong to the rejected text
      pop({popActionName: 'PUBLISH_ARTICLE'});
      page.props.onSwitchDraft(editorProps(chosen));
    });
  }

  async function send({tags, ctrbTags, knownTags, privacy, category, subCategory, isGlobal}: Sent) {
    const asked = {tags, ctrbTags, knownTags, privacy, category, subCategory, isGlobal};
    return page.props.publishText(page.textId, asked);
  }

  async function publishFeedByType({knownTags, ...request}: Sent) {
    const result = await send({...request, knownTags});
    if (!result.ok) return fail(request.privacy ? '私密保存失败' : '发布失败', request, result.error);
    const answer: Answer = result.value ?? {};
    const {privacy = request.privacy} = answer;
    const fixed = privacy ? '私密保存成功' : withPoints('发布成功！', answer.point);
    success(answer.toastText || fixed);
    finish({...request, privacy}, answer);
  }

  function finish(request: Completed, {feedId = page.state.feedId, activityId}: Answer) {
    const {tags, ctrbTags, callback} = request;
    const {articleId, category, operType} = page.state;
    const {showAlertType, groupId, source, updateFeed} = page.props;
    const isKnown = operType === OperTypes.UPDATE && !page.props.privacy;
    const given = request.privacy ? [] : addedTags(ctrbTags, isKnown ? publishedTags : []);
    end();
    giveLockBack();
    saving.endDraft();
    if (page.chosen.ctrbTags) {
      page.chosen = {tags, ctrbTags};
      publishedTags = ctrbTags;
    }
    knownTags = [publishedTags];
    // if the page stays open, the next save changes the published article
    saving.continueFromArticle(feedId);
    callback?.({feedId: feedId ?? '', tags, ctrbTags} satisfies PublishResult);

    // the author may have deselected the activity
    const isForActivity =
      showAlertType === 'activitySite' && ctrbTags.some(tag => parseContribution(tag).id === groupId);
    if (!request.privacy && isForActivity) {
      pop({popActionName: getPrevRoute()});
      confirmContribution(groupId, feedId, given);
      return;
    }
    if (category === Categories.ACTIVITY || source === 'editActivity') {
      open('ACTIVITY_PRACTICE_DETAILS', {
        popActionName: getPrevRoute('ACTIVITY_PRACTICE_DETAILS'),
        groupId: activityId,
        groupType: 'activity',
      });
    } else {
      open('FEED_DETAIL', {
        ...request,
        ...getSubmitValue(page),
        noCache: true,
        feedId: feedId ?? '',
        feedType: 'article',
        popActionName: getPrevRoute('FEED_DETAIL'),
        ...(articleId && {articleId}),
        updateFeed,
      });
    }
    warnOfEndedContests(feedId, given);
  }

  /** Makes a private article public. Its changed text is saved first, while the article is still private. */
  async function updateFeedPrivacyStatus({knownTags, ...request}: Sent) {
    const {tags, ctrbTags, callback} = request;
    if (page.props.storedDraft(page.textId)) {
      const text = {...request, ctrbTags: publishedTags, knownTags: [publishedTags]};
      const kept = await send({...text, privacy: true});
      // an earlier publish may have succeeded without a response, so that the article is already public
      const isPublic = !kept.ok && kept.error === 'public';
      const result = isPublic ? await send({...text, privacy: false}) : kept;
      if (!result.ok) return fail(FAILED, request, result.error);
      saving.endDraft();
      page.setState({isDraft: false, articleId: undefined, statusId: undefined});
      // if the article stays private, further changes are based on this version
      page.baseVersion = page.props.versionOf({feedId: page.state.feedId});
    }
    const {feedId = ''} = page.state;
    const params = {platform: osName, privacy: false as const, feedId, tags, ctrbTags, knownTags};
    const result = await outcome(page.props.updateFeedPrivacyStatus, params);
    if (!result.ok) return fail(FAILED, request, result.error);
    const {point, toastText}: Answer = result.value ?? {};
    success(toastText || withPoints('文章公开发布成功！', point));
    end();
    giveLockBack();
    callback?.({feedId, tags, ctrbTags});
    const popActionName = getPrevRoute('FEED_DETAIL');
    open('FEED_DETAIL', {noCache: true, feedType: 'article', feedId, tags, ctrbTags, popActionName});
    warnOfEndedContests(feedId, ctrbTags);
  }

  return {handlePublish, doPublishFeed, publishFeedByType, updateFeedPrivacyStatus};
}
