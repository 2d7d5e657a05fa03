import {setStringAsync} from 'expo-clipboard';
import {type RefObject, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {askWhichVersion} from '@/app/cells/article/openDraft';
import {failureText} from '@/app/cells/runWithToast';
import {BAR_HEIGHT, CommentInputBar} from '@/app/components/comment/CommentInputBar';
import {AtMentionGuide} from '@/app/components/mentions/AtGuide';
import {AtMentionInput, type AtMentionInputHandle} from '@/app/components/mentions/AtMentionInput';
import {findMentions} from '@/app/components/mentions/mentionRules';
import {openAtPicker} from '@/app/components/mentions/openAtPicker';
import {useFocusOnOpen} from '@/app/components/mentions/useFocusOnOpen';
import {NavBar} from '@/app/components/NavBar';
import {bottomInset, useKeyboardHeight} from '@/app/components/overlays/keyboard';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {useWhenShowing} from '@/app/components/useOnReturn';
import {closeSceneAfterDelay, useSubmitOnce} from '@/app/components/useSubmitOnce';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {popIfShowing, useScene} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {getStore, ifSameUser} from '@/app/services/currentStore';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {type Outcome, outcome} from '@/packages/common/outcome';
import {plain} from '@/packages/common/plain';
import {withTimeout} from '@/packages/common/withTimeout';
import {fetchCommentOrReviewById} from '@/packages/content/actions/commentLists';
import {deleteReviewDraft, fetchOwnReview, storeReviewDraft} from '@/packages/content/actions/reviews';
import {getFeedReviewDraft, getUserFeedReview} from '@/packages/content/model/feed/draftViews';
import {feedById} from '@/packages/content/model/feed/lookups';
import {activeUserId} from '@/packages/user/selectors/session';
import {LoadLatest} from '../Common/LoadLatest';
import {StarRatingInput} from './StarRatingInput';
import {useReviewDraft} from './useReviewDraft';

type ReviewProps = SceneProps['FEED_REVIEW'];

const writing = {
  props: (state, {feedId}) => ({
    userId: activeUserId(state),
    draft: getFeedReviewDraft(state, feedId),
    // a private article can't be forwarded to everybody
    isForwardable: !feedById(state, feedId).privacy,
  }),
  actions: {fetchCommentOrReviewById, fetchOwnReview, storeReviewDraft, deleteReviewDraft},
} satisfies ContainerSpec<ReviewProps>;

/** The page where a reader gives an article stars and writes a review. */
const FeedReviewScene = (props: ReviewProps) => <Container spec={writing} component={NewestReview} {...props} />;
export default FeedReviewScene;

type Review = ReviewProps['review'];
type ReviewViewProps = ReviewProps & ProvidedProps<typeof writing>;

interface EditorProps extends ReviewViewProps {
  /** Loads the published review. */
  fetchPublished: () => Promise<Outcome<Review>>;
  /** Restarts the page with a review that was changed elsewhere. */
  restart: (newer: Review) => void;
  /** Whether the review is also forwarded to the user's timeline. */
  isRepost: RefObject<boolean>;
}

/** Loads the newest version of the user's review before the field opens. */
function NewestReview(props: ReviewViewProps) {
  const {feedId, review, fetchCommentOrReviewById, fetchOwnReview} = props;
  // the published review also loads if there is an unsent text, because the two are compared
  const id = review?.id;
  const hasUserChanged = useHasUserChanged(props.userId);
  const [start, setStart] = useState<{round: number; review?: Review}>({round: 0});
  const isRepost = useRef(false);
  const bar = {title: '写点评', showLeftText: true};
  if (hasUserChanged) {
    return (
      <View style={styles.page}>
        <NavBar {...bar} />
      </View>
    );
  }
  async function fetchPublished(): Promise<Outcome<Review>> {
    if (!id) return outcome(fetchOwnReview, {feedId});
    const asked = await outcome(fetchCommentOrReviewById, {type: 'review', id, feedId});
    return asked.ok ? {ok: true, value: readReview(asked.value)} : asked;
  }
  const restart = (newer: Review) => setStart({round: start.round + 1, review: newer});
  return (
    <LoadLatest<Review> key={start.round} bar={bar} load={start.review ? undefined : fetchPublished}>
      {answer => (
        <ChosenReview {...props} {...{fetchPublished, restart, isRepost}} review={answer ?? start.review ?? review} />
      )}
    </LoadLatest>
  );
}

const wordsOf = (review: Review) => findMentions(review?.content, review?.atUsers).content;

/** Whether another device has published the review's text: it differs from all `known` texts. */
const isPublishedElsewhere = (review: Review, known: (string | undefined)[]) => {
  const words = wordsOf(review);
  return Boolean(words) && !known.includes(words);
};

/** Whether the review was changed elsewhere since the draft was started. */
function wasChangedElsewhere({review, draft}: Pick<ReviewViewProps, 'review' | 'draft'>) {
  const {published, sent} = draft?.knownWords ?? {};
  return Boolean(draft?.content) && isPublishedElsewhere(review, [draft?.content, published, sent]);
}

/** If there are both a draft and a newer review, the user chooses one of them before the field opens. */
function ChosenReview(props: EditorProps) {
  const {review, draft, feedId, userId: writer = '', deleteReviewDraft} = props;
  const [text, setText] = useState(() => (wasChangedElsewhere(props) ? undefined : {draft}));
  const {id} = useScene();
  const leave = useWhenShowing();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    if (text) return;
    askWhichVersion({
      name: '点评',
      updatedAt: review?.updatedAt,
      onCancel() {
        deleteReviewDraft({feedId, textId: draft?.textId ?? '', writer});
        setText({draft: undefined});
      },
      onConfirm: () => setText({draft}),
      onClose: () => leave(() => void popIfShowing(id)),
    });
  }, []);
  if (text) return <FeedReviewView {...props} draft={text.draft} />;
  return (
    <View style={styles.page}>
      <NavBar title="写点评" showLeftText />
    </View>
  );
}

/**
 * Reads the review from a response. Returns undefined if the review was deleted or has no text: the field then starts
 * with the stored text.
 */
function readReview(answer?: Awaited<ReturnType<ReviewViewProps['fetchCommentOrReviewById']>>) {
  if (answer?.dataType !== 'review' || answer.article?.content === undefined) return undefined;
  const {id, score, atUsers} = answer.data;
  const {content, updatedAt} = answer.article;
  return {id, score, atUsers: plain(atUsers), content, updatedAt};
}

/** Whether another user has signed in since the page opened. The page then closes, because he must not see the text. */
function useHasUserChanged(userId?: string) {
  const [writer] = useState(userId);
  const {id} = useScene();
  const leave = useWhenShowing();
  const hasUserChanged = Boolean(userId) && userId !== writer;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    if (hasUserChanged) leave(() => void popIfShowing(id));
  }, [hasUserChanged]);
  return hasUserChanged;
}

const CLOSING = 10;

function FeedReviewView(props: EditorProps) {
  const {review, starDesc = [], isRepost} = props;
  // an unsent text replaces the published one, but stars that were published can't be changed
  const [initial] = useState(() => ({
    score: review?.score ?? props.draft?.reviewScore ?? 0,
    content: props.draft?.content || review?.content || '',
    atUsers: (props.draft?.content ? props.draft.atUsers : undefined) ?? review?.atUsers ?? [],
  }));
  const [score, setScore] = useState(initial.score);
  const [isFilled, setFilled] = useState(false);
  const keyboardHeight = useKeyboardHeight();
  const input = useRef<AtMentionInputHandle>(null);
  const guide = useFocusOnOpen(input);
  const draftSaver = useReviewDraft({...props, writer: props.userId}, initial.score, input);
  const {isSending, send: submit} = useSubmit(props, draftSaver);

  const send = () => input.current && submit(input.current, score, isRepost.current);
  const foot = bottomInset(keyboardHeight);
  return (
    <View style={[styles.page, {paddingBottom: foot + BAR_HEIGHT + 10}]}>
      <StarRatingInput
        disable={Boolean(review)}
        star={initial.score}
        label="给文章评星"
        desc={[...starDesc].findLast(({level}) => level === score)?.desc}
        callback={star => {
          setScore(star);
          draftSaver.onStarsChange(star);
        }}
      />
      <AtMentionInput
        ref={input}
        maxLength={MAX_LENGTHS.review}
        content={initial.content}
        atUsers={initial.atUsers}
        placeholder="请输入点评"
        onFocus={guide.allowGuide}
        onFilled={setFilled}
        onWritten={draftSaver.onTextChange}
        inputStyle={styles.input}
      />
      <CommentInputBar
        isFloating
        showDivider
        showRepost={props.isForwardable}
        keyboardHeight={keyboardHeight}
        isSelect={isRepost.current}
        message="同时转发到我的动态"
        handleChooseAt={() => openAtPicker(input.current, 'feedReview')}
        handleSubmit={send}
        selectCallback={value => {
          isRepost.current = value;
        }}
      />
      <AtMentionGuide isShow={guide.canShowGuide} isHidden={isFilled} bottom={BAR_HEIGHT + 6 + foot} />
      <NavBar title="写点评" showLeftText />
      {isSending && <LoadingOverlay />}
    </View>
  );
}

/** Publishes the review. The page closes after success, and keeps everything after a failure. */
function useSubmit(
  {review, draft, feedId, feedType, title = '', publishReview, userId, fetchPublished, restart}: EditorProps,
  draftSaver: ReturnType<typeof useReviewDraft>,
) {
  const scene = useScene();
  const [unsent] = useState(() => ({
    // a draft may have been published by a request whose response was lost
    mayBePublished: Boolean(draft),
    known: [wordsOf(review), draft?.knownWords?.published, draft?.knownWords?.sent],
  }));
  /**
   * Loads the published review or, after a failure, returns the stored one. Returns undefined if the user has changed.
   */
  const findNewest = async () => {
    const found = await ifSameUser(withTimeout(fetchPublished()).then(asked => ({asked})));
    if (!found) return undefined;
    return {review: (found.asked?.ok && found.asked.value) || getUserFeedReview(getStore().getState(), feedId, userId)};
  };
  const failure = review ? '修改失败' : '点评失败';
  async function submit({content, atUserActiveList}: AtMentionInputHandle, reviewScore: number, repostFlag: boolean) {
    if (!reviewScore) return showToast({text: '请对文章进行评星'});
    if (review?.content && !content) return showToast({text: '点评内容不能为空'});
    if (repostFlag && !content) return showToast({text: '请输入内容'});
    // the field limits typing, but a chosen mention can exceed the limit
    if (content.length > MAX_LENGTHS.review) return showToast({text: '同学，你话太多了'});
    // nothing has changed: close without a request, unless an earlier text may have been published
    if (
      review &&
      !unsent.mayBePublished &&
      reviewScore === review.score &&
      content === (review.content ?? '') &&
      !repostFlag
    ) {
      hideKeyboard();
      return popIfShowing(scene.id);
    }
    if (!publishReview) return;

    hideKeyboard();
    setStringAsync(content).catch(() => undefined);
    const textId = draftSaver.saveBeforePublishing();
    const newest = await findNewest();
    if (!newest) return;
    if (isPublishedElsewhere(newest.review, [content, ...unsent.known])) {
      draftSaver.storeNow();
      // a user who has left the page won't see the question which version to keep
      if (!scene.isShowing()) showToast({text: failure});
      return restart(newest.review);
    }
    unsent.known.push(content);
    const result = await outcome(publishReview, {
      textId,
      feedId,
      feedType: feedType as 'article',
      title,
      atUsers: atUserActiveList.map(({id, nickname = ''}) => ({id, nickname})),
      content,
      abstract: content,
      reviewScore,
      isFirstReview: !review,
      platform: osName,
      repostFlag,
    });
    unsent.mayBePublished = !result.ok;
    if (!result.ok) return showToast({text: failureText(result.error, failure)});
    draftSaver.removePublished(content);
    const {point = 0} = (result.value ?? {}) as {point?: number};
    const done = review ? '修改成功！' : '点评成功！';
    showToast({text: point > 0 ? `${done}积分+${point}` : done, type: 'success'});
    return closeSceneAfterDelay(CLOSING, scene.id);
  }
  return useSubmitOnce(submit);
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  input: {flex: 1, padding: 15, fontSize: Sizes.font15, lineHeight: 23},
});
