import {StyleSheet, Text, View} from 'react-native';
import type {AlertDialogProps} from '@/app/components/overlays/AlertDialog';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import {Colors, Sizes} from '@/app/constants/Theme';
import {currentScene, open, pop, type SceneProps} from '@/app/router';
import {getStore} from '@/app/services/currentStore';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {withUploadedUrls} from '@/app/services/pickedPictures';
import {getFormatTime} from '@/app/services/times';
import {bindActionCreator} from '@/packages/common/Container';
import {isRefused} from '@/packages/common/contract/refusals';
import {timeOf} from '@/packages/common/dateFormat';
import {outcome} from '@/packages/common/outcome';
import {withTimeout} from '@/packages/common/withTimeout';
import {fetchNewestText} from '@/packages/content/actions/backendVersions';
import {comparableText} from '@/packages/content/model/feed/drafts';
import type {FeedDraftDetail} from '@/packages/content/model/feed/draftViews';
import {feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';
import {activeUserId} from '@/packages/user/selectors/session';

type Draft = Omit<FeedDraftDetail, 'remoteDraft' | 'hasRemoteDraft'>;
type EditorProps = SceneProps['PUBLISH_ARTICLE'];

interface Opening {
  resolveConflictDraft?: (choice: {draftId: string; isChooseLocal: boolean}) => unknown;
  /** Set if an editor has opened the list: the chosen draft then opens in this editor, not in a new one. */
  onSwitchDraft?: (draft: object) => void;
  /** Props for the editor. Their `tags` and `ctrbTags` are added to the draft's. */
  given?: EditorProps & {type?: 'replace'};
}

export const NO_TITLE = '暂无标题';

const joined = (own: string[] = [], others: string[] = []) => [...new Set([...own, ...others])];

/** Props for the editor that opens the draft. */
export function editorProps(draft: Partial<Draft>, given: EditorProps = {}) {
  const {title, content, privacy = false, isGlobal = false, articleId, textId, savedAt, publishedId} = draft;
  // a published article that was chosen instead of the draft has no `draftId`
  const isDraft = draft.draftId !== undefined;
  return {
    ...given,
    isDraft,
    isLocalFeed: draft.isLocalFeed,
    feedId: draft.feedId,
    parentId: draft.draftId,
    parentType: draft.draftType,
    statusId: draft.statusId,
    articleId,
    ...(isDraft && {textId, updatedAt: draft.updatedAt}),
    // a rejected draft may still exist at the backend: with these two fields, it doesn't count as newer than this text
    savedAt,
    publishedId,
    operType: draft.parentOperType,
    privacy,
    defaultCover: {url: draft.cover},
    // an empty draft from the backend has the title `NO_TITLE`, which the editor must not show as the author's own
    defaultTitle: title === NO_TITLE && !content ? '' : title,
    defaultContent: formatHtml(content),
    defaultWordCount: draft.wordCount,
    feedCreator: draft.feedCreator,
    feedCreatorDetail: draft.feedCreatorDetail,
    tags: joined(draft.tags, given.tags),
    ctrbTags: joined(draft.ctrbTags, given.ctrbTags),
    category: draft.category,
    subCategory: draft.subCategory,
    isGlobal,
  };
}

function openEditor(draft: Partial<Draft>, {onSwitchDraft, given}: Opening) {
  const props = editorProps(draft, given);
  if (!onSwitchDraft) return open('PUBLISH_ARTICLE', props);
  pop();
  onSwitchDraft(props);
}

/**
 * Fetches the newest text of an article or a draft. Returns false if the user has left the page or signed out
 * meanwhile.
 */
export async function fetchLatestText(feedId: string): Promise<boolean> {
  const {dispatch, getState} = getStore();
  const scene = currentScene()?.id;
  const writer = activeUserId(getState());
  await withLoadingOverlay(withTimeout(dispatch(fetchNewestText({feedId})).catch(() => undefined)));
  return currentScene()?.id === scene && activeUserId(getState()) === writer;
}

/** Opens a draft in the editor. If there is a conflicting version, the user chooses one first. */
export function openDraft({hasRemoteDraft, ...draft}: Partial<FeedDraftDetail>, opening: Opening) {
  if (!hasRemoteDraft) return openEditor(draft, opening);
  const scene = currentScene()?.id;
  chooseVersion(draft, opening.resolveConflictDraft, chosen => {
    // the user may have left the page meanwhile
    if (currentScene()?.id === scene) openEditor(chosen, opening);
  });
}

/** Like `openDraft`, for a row of a list: the conflicting version is fetched again, since it may have changed. */
export async function openDraftRow(row: Partial<FeedDraftDetail>, opening: Opening) {
  const {draftId = '', hasRemoteDraft} = row;
  if (!hasRemoteDraft) openDraft(row, opening);
  else if (await fetchLatestText(draftId)) openDraft(feedDraftDetailInfoById(getStore().getState(), draftId), opening);
}

/**
 * Whether another device has saved newer text since the row was rendered. Undefined if the backend couldn't be reached.
 */
export async function hasNewerVersion(row: Partial<FeedDraftDetail>): Promise<boolean | undefined> {
  const {draftId = '', draftType, savedAt} = row;
  if (draftType !== 'feed' || !savedAt) return false;
  const {dispatch, getState} = getStore();
  const answer = await withLoadingOverlay(outcome(bindActionCreator(fetchNewestText, dispatch), {feedId: draftId}));
  if (!answer.ok && !isRefused(answer.error)) return undefined;
  const now = feedDraftDetailInfoById(getState(), draftId);
  // an uploaded picture has a new URL, but is still the same picture: `withUploadedUrls` makes the texts comparable
  const [backendText, rowText] = [now.remoteDraft ?? now, row].map(text => withUploadedUrls(comparableText(text)));
  return lastSaved(now) > lastSaved(row) && backendText !== rowText;
}

const lastSaved = ({savedAt, remoteDraft}: Partial<FeedDraftDetail>) => timeOf(remoteDraft?.savedAt ?? savedAt) || 0;

/** Asks the user which of two conflicting versions to keep. */
export function chooseVersion(
  {remoteDraft, ...draft}: Partial<FeedDraftDetail>,
  resolveConflictDraft: Opening['resolveConflictDraft'],
  goOn: (chosen: Partial<Draft>, isOwn: boolean) => void,
) {
  const {draftId = ''} = draft;
  const choose = (isChooseLocal: boolean) => async () => {
    const deletion = resolveConflictDraft?.({draftId, isChooseLocal});
    // wait for the deletion: the next page fetches all drafts, and would show the rejected one if it still existed
    if (deletion instanceof Promise) await withLoadingOverlay(withTimeout(deletion));
    // with `savedAt` and `publishedId` of the backend's version, the local text no longer conflicts with this version
    const {savedAt, publishedId} = remoteDraft ?? {};
    goOn((!isChooseLocal && remoteDraft) || {...draft, savedAt, publishedId}, isChooseLocal);
  };
  askWhichVersion({updatedAt: remoteDraft?.updatedAt, onCancel: choose(false), onConfirm: choose(true)});
}

interface Conflicting {
  /** The word for the text in the question; "草稿" by default. */
  name?: string;
  /** When the backend's version was last changed. */
  updatedAt?: number | string;
}

/** Asks the user to choose between the backend's version (`onCancel`) and this device's (`onConfirm`). */
export const askWhichVersion = ({
  name,
  updatedAt,
  ...answers
}: Conflicting & Pick<AlertDialogProps, 'onCancel' | 'onConfirm' | 'onClose'>) =>
  showDialog({
    headerText: '小提示',
    bodyView: () => <Conflict name={name} updatedAt={updatedAt} />,
    cancelText: '从云端同步',
    confirmText: '使用当前内容',
    ...answers,
  });

export const newerVersionMessage = (name = '草稿') => `检测到云端有更新版本的${name}`;

const Conflict = ({name, updatedAt}: Conflicting) => (
  <View style={styles.conflict}>
    <Text style={styles.question}>{newerVersionMessage(name)}</Text>
    <Text style={styles.question}>{`最后修改时间为 ${getFormatTime(updatedAt, 'yyyy.MM.dd hh:mm')}`}</Text>
    <Text style={styles.note}>使用当前内容将覆盖云端内容，请慎重选择</Text>
  </View>
);

const styles = StyleSheet.create({
  conflict: {alignItems: 'center', gap: 6},
  question: {fontSize: Sizes.font14, lineHeight: 20, textAlign: 'center', color: Colors.mainTextColor},
  note: {fontSize: Sizes.font12, lineHeight: 17, textAlign: 'center', color: Colors.text75},
});
