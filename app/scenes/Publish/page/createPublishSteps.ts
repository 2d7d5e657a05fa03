import type {HandlePublish} from '@/app/components/Input/RichTextInput/publishEditor';
import type {CellOperations} from '@/app/components/lists/cell';
import {openList} from '@/app/components/lists/generalList';
import type {PageConfig, PassedFromOpener} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {showToast} from '@/app/components/overlays/Toast';
import {Categories, OperTypes} from '@/app/constants/AppConfigTables';
import {EMPTY_LIST} from '@/app/constants/EmptyStateTypes';
import {ListViewLocations} from '@/app/constants/listLocations';
import {currentScene, open} from '@/app/router';
import {sendAnalysisEvent} from '@/app/services/analytics';
import {withPictureData} from '@/app/services/pickedPictures';
import type {ViewPropsOf} from '@/packages/common/Container';
import {FeedListContainer} from '@/packages/content/containers/FeedListContainer';
import {isHomework} from '../contributions';
import type {createDraftSaving} from './createDraftSaving';
import {DraftStatus, type PublishArticleProps, type PublishPage} from './publishPage';
import {validateSubmitValues} from './submitValue';
import {waitForLatestValue} from './waitForLatestValue';

/**
 * Returns the handlers that open the pages after the publish page: the publishing steps, the preview and the drafts.
 */
export function createPublishSteps(
  page: PublishPage,
  saving: ReturnType<typeof createDraftSaving>,
  handlePublish: HandlePublish,
) {
  const handleChangeCategory = (category = '') => page.setState({category});

  function chooseActivity() {
    const {activityType, subCategory, isGlobal, ctrbTags} = page.props;
    const label = subCategory === 'leaving_message' ? '短评留言' : '长文征稿';
    const chosenType = activityType?.type || !subCategory ? activityType : {...activityType, type: subCategory, label};
    // a draft that is opened from the list has no `source`, so it is derived from `operType`
    const source = page.state.operType === OperTypes.UPDATE ? 'editActivity' : undefined;
    open('ACTIVITY_CONFIGURATION', {activityType: chosenType ?? {}, isGlobal, ctrbTags, source, handlePublish});
  }

  function chooseTags() {
    const {category, feedId, operType} = page.state;
    const {feedCreator, privacy, tags, ctrbTags} = {...page.props, ...page.chosen};
    const isNew = operType === OperTypes.CREATE;
    open('TAG_MANAGER', {
      category,
      feedId,
      operType,
      creator: feedCreator?.id,
      privacy,
      tags,
      // a failed hand-in leaves homework in `ctrbTags`, and a private save must not hand it in
      ctrbTags: isNew ? ctrbTags?.filter(text => !isHomework(text)) : ctrbTags,
      handlePublish,
      handleChangeCategory,
    });
  }

  const chooseNoticeScope = ({isGlobal, ctrbTags} = page.props) =>
    open('NOTICE_CONFIGURATION', {isGlobal, ctrbTags, handlePublish});

  /**
   * Returns a handler that runs `wait`, then `goOn`. It ignores double taps, and skips `goOn` if another page has
   * opened meanwhile.
   */
  function stepAfter<T>(wait: () => Promise<T>, goOn: (result: T) => void) {
    let isWaiting = false;
    return async () => {
      if (isWaiting) return;
      isWaiting = true;
      const result = await wait();
      isWaiting = false;
      if (page.mounted && currentScene()?.id === page.sceneId) goOn(result);
    };
  }
  /** The editor reports changes with a delay, so every step first asks for the latest text. */
  const readText = () => waitForLatestValue(page);

  const handleClickPublish = stepAfter(readText, () => {
    if (!validateSubmitValues(page)) return;
    page.publishEditor?.hideKeyboard();
    const {category} = page.props;
    if (category === Categories.NOTICE) chooseNoticeScope();
    else if (category === Categories.ACTIVITY) chooseActivity();
    else chooseTags();
  });

  const handlePreviewPublish = () => (page.props.category === Categories.NOTICE ? chooseNoticeScope() : chooseTags());

  const handlePreview = stepAfter(readText, isRead => isRead && handlePreviewValueCallback());

  function handlePreviewValueCallback() {
    const {publishEditor, state, props} = page;
    if (state.draftStatus === DraftStatus.TYPING || state.draftStatus === DraftStatus.SAVING) {
      return showToast({text: '数据尚未保存，请稍等...'});
    }
    if (!publishEditor || !validateSubmitValues(page)) return;
    sendAnalysisEvent({event: '写作编辑-选择预览文章', attr: {code: 90104}});
    const {cover, title, wordCount, content} = publishEditor.publishValue;
    open('PUBLISH_PREVIEW', {
      data: {
        cover: withPictureData(cover?.url || cover?.localPath || ''),
        title,
        wordCount,
        content: withPictureData(content),
        feedCreator: props.feedCreator ?? props.activeUserInfo,
        feedCreatorDetail: props.feedCreatorDetail ?? props.activeUserDetailInfo,
      },
      handlePublish: handlePreviewPublish,
    });
  }

  /**
   * Opens a draft from the list. If it is the text that is already open, the editor reloads only if the texts differ.
   */
  function onSwitchDraft(draft: PublishArticleProps) {
    const {textId, state} = page;
    if ([textId, state.feedId].includes(draft.textId ?? draft.feedId)) {
      // the user may have resolved a conflict in favour of this text
      if (saving.isShown(draft)) return saving.copyDraftIds();
      saving.endDraft();
    }
    page.props.onSwitchDraft(draft);
  }

  const enterToDraftListPage = stepAfter(saving.saveFirst, () => {
    page.publishEditor?.hideKeyboard();
    const {activeUserId: userId, isDraft, operType} = page.props;
    // tags and groups of a draft or an article must not be added to another text
    const isExisting = isDraft || operType === OperTypes.UPDATE;
    const {ctrbTags, tags, showAlertType} = isExisting ? ({} as PublishArticleProps) : page.props;
    openList<typeof FeedListContainer, Drafts>({
      title: '草稿本',
      Container: FeedListContainer,
      listConfig: {dataType: 'feedDraft', userId, ctrbTags, tags, showAlertType, pageConfig: draftList, onSwitchDraft},
    });
  });

  return {handleClickPublish, handlePreview, handlePreviewPublish, handleChangeCategory, enterToDraftListPage};
}

type Drafts = PassedFromOpener<'tags' | 'ctrbTags' | 'showAlertType'> & Pick<CellOperations, 'onSwitchDraft'>;

const draftList: PageConfig<ViewPropsOf<typeof FeedListContainer> & Drafts> = {
  listPropName: 'datas',
  location: ListViewLocations.DRAFT_BOX,
  hideSeperator: true,
  empty: {emptyType: EMPTY_LIST, desc: '还未发布任何作品'},
  listCellProps: passThrough('tags', 'ctrbTags', 'showAlertType'),
  listCellOpers: passThrough('deleteDraft', 'resolveConflictDraft', 'onSwitchDraft'),
  actionSheetOptions: ['删除草稿', '取消'],
};
