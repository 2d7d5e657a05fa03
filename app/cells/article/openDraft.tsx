import {StyleSheet, Text, View} from 'react-native';
import type {AlertDialogProps} from '@/app/components/overlays/AlertDialog';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {whileLoading} from '@/app/components/overlays/whileLoading';
import {Colors, Sizes} from '@/app/constants/Theme';
import {currentScene, open, pop, type SceneProps} from '@/app/router';
import {getStore} from '@/app/services/currentStore';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {withAddresses} from '@/app/services/pickedPictures';
import {getFormatTime} from '@/app/services/times';
import {bind} from '@/packages/common/Container';
import {isRefused} from '@/packages/common/contract/refusals';
import {timeOf} from '@/packages/common/dateFormat';
import {outcome} from '@/packages/common/outcome';
import {withPatience} from '@/packages/common/withPatience';
import {fetchNewestText} from '@/packages/content/actions/textQuestions';
import {wordsOf} from '@/packages/content/model/feed/drafts';
import type {FeedDraftDetail} from '@/packages/content/model/feed/draftViews';
import {feedDraftDetailInfoById} from '@/packages/content/model/feed/selectors';
import {activeUserId} from '@/packages/user/selectors/session';

type Draft = Omit<FeedDraftDetail, 'remoteDraft' | 'hasRemoteDraft'>;
type Writing = SceneProps['PUBLISH_ARTICLE'];

interface Opening {
  resolveConflictDraft?: (choice: {draftId: string; isChooseLocal: boolean}) => unknown;
  /** Of the page of writing that lets its drafts be chosen from: it takes over the given one. */
  onSwitchDraft?: (draft: object) => void;
  /** What a new text was begun with joins the draft. */
  given?: Writing & {type?: 'replace'};
}

/** What a draft without a title is called. */
export const NO_TITLE = '暂无标题';

const joined = (own: string[] = [], others: string[] = []) => [...new Set([...own, ...others])];

/** What the page of writing is given of a draft. */
export function writingProps(draft: Partial<Draft>, given: Writing = {}) {
  const {title, content, privacy = false, isGlobal = false, articleId, textId, savedAt, publishedId} = draft;
  // of a published text that was chosen there is no draft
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
    // also of one that was given up: should its deletion fail, it takes the place of nothing
    savedAt,
    publishedId,
    operType: draft.parentOperType,
    privacy,
    defaultCover: {url: draft.cover},
    // what a copy without a text is called isn't its title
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

function handOver(draft: Partial<Draft>, {onSwitchDraft, given}: Opening) {
  const props = writingProps(draft, given);
  if (!onSwitchDraft) return open('PUBLISH_ARTICLE', props);
  pop();
  onSwitchDraft(props);
}

/** Looks for the newest text of an article, or of a draft; false when its writer has left meanwhile. */
export async function findNewest(feedId: string): Promise<boolean> {
  const {dispatch, getState} = getStore();
  const scene = currentScene()?.id;
  const writer = activeUserId(getState());
  await whileLoading(withPatience(dispatch(fetchNewestText({feedId})).catch(() => undefined)));
  return currentScene()?.id === scene && activeUserId(getState()) === writer;
}

/** Goes on with a draft. Of two texts its writer chooses one first. */
export function openDraft({hasRemoteDraft, ...draft}: Partial<FeedDraftDetail>, opening: Opening) {
  if (!hasRemoteDraft) return handOver(draft, opening);
  const scene = currentScene()?.id;
  chooseText(draft, opening.resolveConflictDraft, chosen => {
    // its writer may have left meanwhile
    if (currentScene()?.id === scene) handOver(chosen, opening);
  });
}

/** The same for a row of a list: what waits beside its text may have changed since it was drawn. */
export async function openListed(row: Partial<FeedDraftDetail>, opening: Opening) {
  const {draftId = '', hasRemoteDraft} = row;
  if (!hasRemoteDraft) openDraft(row, opening);
  else if (await findNewest(draftId)) openDraft(feedDraftDetailInfoById(getStore().getState(), draftId), opening);
}

/** Whether another device has written on a draft since its row was drawn; nothing when nobody could tell. */
export async function hasNewer(row: Partial<FeedDraftDetail>): Promise<boolean | undefined> {
  const {draftId = '', draftType, savedAt} = row;
  if (draftType !== 'feed' || !savedAt) return false;
  const {dispatch, getState} = getStore();
  const answer = await whileLoading(outcome(bind(fetchNewestText, dispatch), {feedId: draftId}));
  if (!answer.ok && !isRefused(answer.error)) return undefined;
  const now = feedDraftDetailInfoById(getState(), draftId);
  const [there, here] = [now.remoteDraft ?? now, row].map(text => withAddresses(wordsOf(text)));
  // a picture that was uploaded meanwhile is the same one
  return lastSaved(now) > lastSaved(row) && there !== here;
}

const lastSaved = ({savedAt, remoteDraft}: Partial<FeedDraftDetail>) => timeOf(remoteDraft?.savedAt ?? savedAt) || 0;

/** Lets a writer choose between his text and the one that waits beside it. */
export function chooseText(
  {remoteDraft, ...draft}: Partial<FeedDraftDetail>,
  resolveConflictDraft: Opening['resolveConflictDraft'],
  goOn: (chosen: Partial<Draft>, isOwn: boolean) => void,
) {
  const {draftId = ''} = draft;
  const choose = (isChooseLocal: boolean) => async () => {
    const deletion = resolveConflictDraft?.({draftId, isChooseLocal});
    // a page that opens asks for all drafts, and would show the one that was given up
    if (deletion instanceof Promise) await whileLoading(withPatience(deletion));
    // what he goes on from is the other text from now on
    const {savedAt, publishedId} = remoteDraft ?? {};
    goOn((!isChooseLocal && remoteDraft) || {...draft, savedAt, publishedId}, isChooseLocal);
  };
  askWhichText({updatedAt: remoteDraft?.updatedAt, onCancel: choose(false), onConfirm: choose(true)});
}

interface Conflicting {
  /** What is written. */
  name?: string;
  /** When the other text was. */
  updatedAt?: number | string;
}

/** Lets a writer choose between the backend's text (`onCancel`) and the one of this device (`onConfirm`). */
export const askWhichText = ({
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

/** Something newer than what stands here is at the backend. */
export const newerThere = (name = '草稿') => `检测到云端有更新版本的${name}`;

const Conflict = ({name, updatedAt}: Conflicting) => (
  <View style={styles.conflict}>
    <Text style={styles.question}>{newerThere(name)}</Text>
    <Text style={styles.question}>{`最后修改时间为 ${getFormatTime(updatedAt, 'yyyy.MM.dd hh:mm')}`}</Text>
    <Text style={styles.note}>使用当前内容将覆盖云端内容，请慎重选择</Text>
  </View>
);

const styles = StyleSheet.create({
  conflict: {alignItems: 'center', gap: 6},
  question: {fontSize: Sizes.font14, lineHeight: 20, textAlign: 'center', color: Colors.mainTextColor},
  note: {fontSize: Sizes.font12, lineHeight: 17, textAlign: 'center', color: Colors.text75},
});
