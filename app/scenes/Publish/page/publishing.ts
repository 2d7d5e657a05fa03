import {chooseText, writingProps} from '@/app/cells/article/openDraft';
import type {Published, PublishParams} from '@/app/components/Input/RichTextInput/publishEditor';
import {showDialog, showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {Categories, OperTypes, SubCategories} from '@/app/constants/AppConfigTables';
import {osName} from '@/app/platform/os';
import {currentScene, open, pop} from '@/app/router';
import {sendAnalysisEvent} from '@/app/services/analytics';
import {outcome, refusalText} from '@/packages/common/outcome';
import {withPatience} from '@/packages/common/withPatience';
import {contributionOf, isHomework, isSameGroup} from '../contributions';
import {newlyGiven, tellEnded} from '../endedContests';
import type {draftSaving} from './draftSaving';
import type {editLock} from './editLock';
import {getPrevRoute} from './getPrevRoute';
import {latestValue} from './latestValue';
import {DraftStatus, type PublishPage} from './publishPage';
import {getSubmitValue, validateSubmitValues} from './submitValue';

type Saving = ReturnType<typeof draftSaving>;
type Completed = ReturnType<typeof completed>;
type Sent = Completed & {knownTags: string[][]};

/** What the page of a published article is told of how it was published. */
export type PublishRequest = Omit<Completed, 'category'> &
  ReturnType<typeof getSubmitValue> &
  Pick<PublishPage['state'], 'category' | 'articleId'> &
  Pick<PublishPage['props'], 'updateFeed'>;

interface Answer {
  feedId?: string;
  /** What is public stays so, whatever was asked. */
  privacy?: boolean;
  point?: number;
  toastText?: string;
  activityId?: string;
}

const FAILED = '文章公开发布失败';

/** A slow network takes so long for a few pictures. */
const UNTIL_UPLOADED = 30_000;

const success = (text: string) => showToast({text, type: 'success'});
const withPoints = (text: string, point = 0) => (point > 0 ? `${text}积分+${point}` : text);

/** What the caller left open, the page knows. */
function completed({props, state}: PublishPage, params: PublishParams) {
  // as which a draft was once to be handed in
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

/** Waits for the pictures that are still on their way; says which didn't come. */
async function missingPicture({publishEditor}: PublishPage): Promise<string | undefined> {
  if (!publishEditor || (await withPatience(publishEditor.uploadPictures(), UNTIL_UPLOADED))) return undefined;
  const {localPath, url} = publishEditor.publishValue.cover;
  return localPath && !url ? '请上传封面图' : '请上传图片';
}

/** For a text that was written from the page of an activity. */
async function tellContribution(groupId: string | undefined, feedId: string | undefined, given: string[]) {
  const scene = currentScene()?.id;
  const running = await tellEnded(feedId, given);
  // who has gone on meanwhile gets no card over another page
  if (!groupId || !running.includes(groupId) || currentScene()?.id !== scene) return;
  showGuidance({
    title: '投稿成功',
    guidanceText: '活动结束后将在该页面更新结果公示\n请耐心等待哦',
    nextText: '确认',
    imageType: 'GUIDANCE_ACTIVITY',
    guidanceType: 'showActivity',
  });
}

/** Publishes the text with what the pages before it chose. */
export function publishing(page: PublishPage, saving: Saving, {giveLockBack}: ReturnType<typeof editLock>) {
  const shownTags = () => ({...page.props, ...page.chosen}).ctrbTags ?? [];
  /** Where the article stood when the page opened; a new place may be shown with it. */
  let begunTags = page.props.placesOf(page.state.feedId).filter(tag => shownTags().includes(tag));
  let knownTags = [begunTags];

  /** Classes that get a text as homework stay chosen for a text that everybody reads, too: the hand-in may fail. */
  const begunFor = (ctrbTags: string[]) =>
    shownTags().filter(tag => !isHomework(tag) && ctrbTags.some(other => isHomework(other) && isSameGroup(other, tag)));

  async function handlePublish(params: PublishParams = {}) {
    if (await latestValue(page)) return doPublishFeed(params);
    showToast({text: '发布失败'});
    params.callback?.();
  }

  async function doPublishFeed(params: PublishParams = {}) {
    // whoever waits for this one hears that it wasn't taken
    if (page.isSubmitting || !validateSubmitValues(page)) return params.callback?.();
    page.isSubmitting = true;
    page.setState({isSubmitting: true});
    // fixed from now on, whatever the pages behind the overlay choose
    const request = completed(page, params);
    const {tags, ctrbTags} = request;
    knownTags = [...knownTags, shownTags()];
    const {privacy, category} = page.props;
    // the scope of a notice or an activity can't be taken back where it is given
    if (category !== Categories.NOTICE && category !== Categories.ACTIVITY) {
      page.chosen = {tags, ctrbTags: [...ctrbTags, ...begunFor(ctrbTags)]};
    }
    const isPrivate = privacy || params.privacy;
    sendAnalysisEvent(
      isPrivate
        ? {event: '写作编辑-选择私密保存', attr: {code: 90105}}
        : {event: '写作编辑-选择公开发布', attr: {code: 90103}},
    );
    saving.noteChange();
    // also what was only looked at: where it is to go is new
    page.isTouched = true;
    const missing = await missingPicture(page);
    if (missing) return fail(missing, params);
    saving.noteChange();
    saving.keepNow();
    saving.stopTimers();
    const wasPublished = page.state.operType === OperTypes.UPDATE;
    if (privacy && !params.privacy && wasPublished) await updateFeedPrivacyStatus({...request, knownTags});
    else await publishFeedByType({...request, knownTags});
  }

  function end() {
    page.isSubmitting = false;
    const {draftStatus} = page.state;
    // nobody was told how a save ended meanwhile
    page.setState({isSubmitting: false, draftStatus: draftStatus === DraftStatus.SAVING ? undefined : draftStatus});
  }

  function fail(text: string, params: PublishParams, error?: unknown) {
    const isOvertaken = error === 'overtaken';
    const isPublic = error === 'public';
    if (!isOvertaken && !isPublic) showToast({text: refusalText(error) ?? text});
    end();
    saving.resume();
    params.callback?.();
    if (isOvertaken) letChoose(params);
    // another device has published it: what he meant for himself goes to all readers only when he says so
    if (isPublic) {
      showDialog({
        headerText: '公开发布',
        bodyText: '文章公开发布后不可再转为私密，是否继续？',
        onConfirm: () => page.mounted && doPublishFeed({...params, privacy: false}),
      });
    }
  }

  /** Somebody wrote on the text elsewhere. Whoever keeps his own goes on publishing it. */
  function letChoose(params: PublishParams) {
    const resolve = (choice: {draftId: string; isChooseLocal: boolean}) => {
      // or it would be saved again
      if (!choice.isChooseLocal) saving.endDraft();
      return page.props.resolveConflictDraft(choice);
    };
    chooseText(page.props.heldText(page.textId), resolve, (chosen, isOwn) => {
      // its writer may have left meanwhile
      if (!page.mounted) return;
      if (isOwn) {
        saving.learn();
        return doPublishFeed(params);
      }
      // the steps to publishing belong to the text that goes
      pop({popActionName: 'PUBLISH_ARTICLE'});
      page.props.onSwitchDraft(writingProps(chosen));
    });
  }

  /** Sends the text itself. */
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
    const given = request.privacy ? [] : newlyGiven(ctrbTags, isKnown ? begunTags : []);
    end();
    giveLockBack();
    saving.endDraft();
    if (page.chosen.ctrbTags) {
      page.chosen = {tags, ctrbTags};
      begunTags = ctrbTags;
    }
    knownTags = [begunTags];
    // whoever comes back to the page edits the article
    saving.goOnFromArticle(feedId);
    callback?.({feedId: feedId ?? '', tags, ctrbTags} satisfies Published);

    // its writer may have taken the activity out
    const isForActivity = showAlertType === 'activitySite' && ctrbTags.some(tag => contributionOf(tag).id === groupId);
    if (!request.privacy && isForActivity) {
      pop({popActionName: getPrevRoute()});
      tellContribution(groupId, feedId, given);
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
    tellEnded(feedId, given);
  }

  /** Makes a private article public: its text first, while nobody else sees it. */
  async function updateFeedPrivacyStatus({knownTags, ...request}: Sent) {
    const {tags, ctrbTags, callback} = request;
    if (page.props.heldDraft(page.textId)) {
      const text = {...request, ctrbTags: begunTags, knownTags: [begunTags]};
      const kept = await send({...text, privacy: true});
      // the answer to the last try may have been lost
      const isPublic = !kept.ok && kept.error === 'public';
      const result = isPublic ? await send({...text, privacy: false}) : kept;
      if (!result.ok) return fail(FAILED, request, result.error);
      saving.endDraft();
      page.setState({isDraft: false, articleId: undefined, statusId: undefined});
      // should it stay private, its writer goes on from here
      page.basis = page.props.versionOf({feedId: page.state.feedId});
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
    tellEnded(feedId, ctrbTags);
  }

  return {handlePublish, doPublishFeed, publishFeedByType, updateFeedPrivacyStatus};
}
