import {setStringAsync} from 'expo-clipboard';
import {type RefObject, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {askWhichText} from '@/app/cells/article/openDraft';
import {BAR_HEIGHT, CommentInputBar} from '@/app/components/comment/CommentInputBar';
import {AtMentionGuide} from '@/app/components/mentions/AtGuide';
import {AtMentionInput, type AtMentionInputHandle} from '@/app/components/mentions/AtMentionInput';
import {mentionText} from '@/app/components/mentions/mentionRules';
import {openAtPicker} from '@/app/components/mentions/openAtPicker';
import {useFirstFocus} from '@/app/components/mentions/useFirstFocus';
import {NavBar} from '@/app/components/NavBar';
import {footAbove, useKeyboardHeight} from '@/app/components/overlays/keyboard';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {useOnceShowing} from '@/app/components/useReturn';
import {closeAfter, useSending} from '@/app/components/useSending';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {popIfShowing, useScene} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {getStore, whileHere} from '@/app/services/currentStore';
import {Container, type ContainerSpec, type GivenBy} from '@/packages/common/Container';
import {LONGEST} from '@/packages/common/contract/limits';
import {type Outcome, outcome} from '@/packages/common/outcome';
import {plain} from '@/packages/common/plain';
import {withPatience} from '@/packages/common/withPatience';
import {fetchCommentOrReviewById} from '@/packages/content/actions/commentLists';
import {dropReview, fetchOwnReview, keepReview} from '@/packages/content/actions/reviews';
import {getFeedReviewDraft, getUserFeedReview} from '@/packages/content/model/feed/draftViews';
import {feedById} from '@/packages/content/model/feed/lookups';
import {activeUserId} from '@/packages/user/selectors/session';
import {Newest} from '../Common/Newest';
import {StarRatingInput} from './StarRatingInput';
import {useKeptReview} from './useKeptReview';

type ReviewProps = SceneProps['FEED_REVIEW'];

const writing = {
  props: (state, {feedId}) => ({
    userId: activeUserId(state),
    draft: getFeedReviewDraft(state, feedId),
    // what few may read isn't forwarded to all
    isForwardable: !feedById(state, feedId).privacy,
  }),
  actions: {fetchCommentOrReviewById, fetchOwnReview, keepReview, dropReview},
} satisfies ContainerSpec<ReviewProps>;

/** Stars for an article, and what there is to say. */
const FeedReviewScene = (props: ReviewProps) => <Container spec={writing} component={NewestReview} {...props} />;
export default FeedReviewScene;

type Review = ReviewProps['review'];
type ReviewViewProps = ReviewProps & GivenBy<typeof writing>;

interface Changing extends ReviewViewProps {
  /** Asks for the review as it is published now. */
  ask: () => Promise<Outcome<Review>>;
  /** Begins the page anew with a review that was written elsewhere. */
  begin: (newer: Review) => void;
  /** Whether the review is forwarded, too. */
  isRepost: RefObject<boolean>;
}

/** Begins with the review as it is now. */
function NewestReview(props: ReviewViewProps) {
  const {feedId, review, fetchCommentOrReviewById, fetchOwnReview} = props;
  // an unsent text comes first, but is compared with what is published now
  const id = review?.id;
  const isOthers = useIsOthers(props.userId);
  const [begun, setBegun] = useState<{round: number; review?: Review}>({round: 0});
  const isRepost = useRef(false);
  const bar = {title: '写点评', showLeftText: true};
  if (isOthers) {
    return (
      <View style={styles.page}>
        <NavBar {...bar} />
      </View>
    );
  }
  async function ask(): Promise<Outcome<Review>> {
    if (!id) return outcome(fetchOwnReview, {feedId});
    const asked = await outcome(fetchCommentOrReviewById, {type: 'review', id, feedId});
    return asked.ok ? {ok: true, value: reviewIn(asked.value)} : asked;
  }
  const begin = (newer: Review) => setBegun({round: begun.round + 1, review: newer});
  return (
    <Newest<Review> key={begun.round} bar={bar} ask={begun.review ? undefined : ask}>
      {answer => <ChosenReview {...props} {...{ask, begin, isRepost}} review={answer ?? begun.review ?? review} />}
    </Newest>
  );
}

const wordsOf = (review: Review) => mentionText(review?.content, review?.atUsers).content;

/** Whether somebody who knows these texts has never seen the review. */
const isNews = (review: Review, known: (string | undefined)[]) => {
  const words = wordsOf(review);
  return Boolean(words) && !known.includes(words);
};

/** Whether the review was rewritten elsewhere since its unsent text was begun. */
function isRewritten({review, draft}: Pick<ReviewViewProps, 'review' | 'draft'>) {
  const {published, sent} = draft?.knownWords ?? {};
  return Boolean(draft?.content) && isNews(review, [draft?.content, published, sent]);
}

/** Of an unsent text and a newer review the writer chooses one before the field opens. */
function ChosenReview(props: Changing) {
  const {review, draft, feedId, userId: writer = '', dropReview} = props;
  const [text, setText] = useState(() => (isRewritten(props) ? undefined : {draft}));
  const {id} = useScene();
  const leave = useOnceShowing();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    if (text) return;
    askWhichText({
      name: '点评',
      updatedAt: review?.updatedAt,
      onCancel() {
        dropReview({feedId, textId: draft?.textId ?? '', writer});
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

/** An answer without a text, or one that it was deleted, takes nobody's words away. */
function reviewIn(answer?: Awaited<ReturnType<ReviewViewProps['fetchCommentOrReviewById']>>) {
  if (answer?.dataType !== 'review' || answer.article?.content === undefined) return undefined;
  const {id, score, atUsers} = answer.data;
  const {content, updatedAt} = answer.article;
  return {id, score, atUsers: plain(atUsers), content, updatedAt};
}

/** Whether somebody else has signed in since: he reads nothing of what was begun here. */
function useIsOthers(userId?: string) {
  const [writer] = useState(userId);
  const {id} = useScene();
  const leave = useOnceShowing();
  const isOthers = Boolean(userId) && userId !== writer;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    if (isOthers) leave(() => void popIfShowing(id));
  }, [isOthers]);
  return isOthers;
}

const CLOSING = 10;

function FeedReviewView(props: Changing) {
  const {review, starDesc = [], isRepost} = props;
  // what was written and never sent goes on; stars that were given once stay
  const [begun] = useState(() => ({
    score: review?.score ?? props.draft?.reviewScore ?? 0,
    content: props.draft?.content || review?.content || '',
    atUsers: (props.draft?.content ? props.draft.atUsers : undefined) ?? review?.atUsers ?? [],
  }));
  const [score, setScore] = useState(begun.score);
  const [isFilled, setFilled] = useState(false);
  const keyboardHeight = useKeyboardHeight();
  const input = useRef<AtMentionInputHandle>(null);
  const guide = useFirstFocus(input);
  const keeping = useKeptReview({...props, writer: props.userId}, begun.score, input);
  const {isSending, send: submit} = useSubmit(props, keeping);

  const send = () => input.current && submit(input.current, score, isRepost.current);
  const foot = footAbove(keyboardHeight);
  return (
    <View style={[styles.page, {paddingBottom: foot + BAR_HEIGHT + 10}]}>
      <StarRatingInput
        disable={Boolean(review)}
        star={begun.score}
        label="给文章评星"
        desc={[...starDesc].findLast(({level}) => level === score)?.desc}
        callback={star => {
          setScore(star);
          keeping.star(star);
        }}
      />
      <AtMentionInput
        ref={input}
        maxLength={LONGEST.review}
        content={begun.content}
        atUsers={begun.atUsers}
        placeholder="请输入点评"
        onFocus={guide.arm}
        onFilled={setFilled}
        onWritten={keeping.write}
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
      <AtMentionGuide isShow={guide.isArmed} isHidden={isFilled} bottom={BAR_HEIGHT + 6 + foot} />
      <NavBar title="写点评" showLeftText />
      {isSending && <LoadingOverlay />}
    </View>
  );
}

/** Publishes the review. The page closes once it is published, and keeps everything when it isn't. */
function useSubmit(
  {review, draft, feedId, feedType, title = '', publishReview, userId, ask, begin}: Changing,
  keeping: ReturnType<typeof useKeptReview>,
) {
  const scene = useScene();
  const [unsent] = useState(() => ({
    // nobody knows whether it has arrived
    mayBeThere: Boolean(draft),
    known: [wordsOf(review), draft?.knownWords?.published, draft?.knownWords?.sent],
  }));
  /** What is published now, as far as anybody knows; nothing once the writer has left. */
  const findNewest = async () => {
    const found = await whileHere(withPatience(ask()).then(asked => ({asked})));
    if (!found) return undefined;
    return {review: (found.asked?.ok && found.asked.value) || getUserFeedReview(getStore().getState(), feedId, userId)};
  };
  async function submit({content, atUserActiveList}: AtMentionInputHandle, reviewScore: number, repostFlag: boolean) {
    if (!reviewScore) return showToast({text: '请对文章进行评星'});
    if (review?.content && !content) return showToast({text: '点评内容不能为空'});
    if (repostFlag && !content) return showToast({text: '请输入内容'});
    // the field stops typing there, but a name that was chosen can still go beyond
    if (content.length > LONGEST.review) return showToast({text: '同学，你话太多了'});
    // after a text that may have arrived the published one has to be sent again
    if (
      review &&
      !unsent.mayBeThere &&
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
    const textId = keeping.send();
    const newest = await findNewest();
    if (!newest) return;
    if (isNews(newest.review, [content, ...unsent.known])) {
      keeping.keepNow();
      return begin(newest.review);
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
      platform: osName,
      repostFlag,
    });
    unsent.mayBeThere = !result.ok;
    if (!result.ok) return showToast({text: review ? '修改失败' : '点评失败'});
    keeping.sent(content);
    const {point = 0} = (result.value ?? {}) as {point?: number};
    const done = review ? '修改成功！' : '点评成功！';
    showToast({text: point > 0 ? `${done}积分+${point}` : done, type: 'success'});
    return closeAfter(CLOSING, scene.id);
  }
  return useSending(submit);
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  input: {flex: 1, padding: 15, fontSize: Sizes.font15, lineHeight: 23},
});
