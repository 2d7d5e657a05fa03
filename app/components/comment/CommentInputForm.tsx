import {setStringAsync} from 'expo-clipboard';
import {type Ref, useEffect, useRef, useState} from 'react';
import {Pressable, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {isBrowser, osName} from '@/app/platform/os';
import {useBlockPresses} from '@/app/router/PressGuard';
import {trimString} from '@/app/services/CommonUtils';
import {GONE_TEXT} from '@/app/services/cloud';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {isFeedGone} from '@/packages/common/contract/refusals';
import {outcome} from '@/packages/common/outcome';
import type {ActionParams} from '@/packages/common/params';
import {isGroupGone} from '@/packages/content/actions/groupSupport';
import {useFocusWithRetry} from '../form/useFocusWithRetry';
import {ActivityDetailAtGuide, FeedDetailAtGuide, TimelineDetailAtGuide} from '../mentions/AtGuide';
import {addKeyboardListener, bottomInset, removeKeyboardListener} from '../overlays/keyboard';
import {LoadingOverlay} from '../overlays/LoadingOverlay';
import {showToast} from '../overlays/Toast';
import {useBackToClose} from '../overlays/useBackToClose';
import {CLIP_OVERFLOW} from '../pageMetrics';
import {useHandle} from '../useHandle';
import {CommentInputBox, type CommentInputBoxHandle, INPUT_BAR_HEIGHT} from './CommentInputBox';
import {type CommentParent, type CommentPayload, parentReference} from './commentParent';

export interface CommentInputHandle {
  /** Opens the input for a comment on `parent`; if it is missing, on the same object as last time. */
  handleOpenCommentInput(parent?: CommentParent): void;
}

const guides = {
  feedDetail: FeedDetailAtGuide,
  timelineDetail: TimelineDetailAtGuide,
  activityDetail: ActivityDetailAtGuide,
};

interface CommentInputFormProps {
  /** Resolves with `{point}`: the points that the user has earned by the comment. */
  publishComment?: (payload: ActionParams<CommentPayload>) => unknown;
  placeholder?: string;
  /** The page on which the hint about mentions is shown once. If missing, there is no hint. */
  atGuideType?: keyof typeof guides;
  hideAtGuide?: boolean;
  ref?: Ref<CommentInputHandle>;
}

const FOCUS_DELAY = 100;

/** The comment input of a page. Render it last; it stays hidden until the page opens it. */
export function CommentInputForm({
  publishComment,
  placeholder = '输入内容参与讨论…',
  atGuideType,
  hideAtGuide,
  ref,
}: CommentInputFormProps) {
  const box = useRef<CommentInputBoxHandle>(null);
  const parent = useRef<CommentParent>({});
  const openings = useRef(0);
  const [replyToName, setReplyToName] = useState<string>();
  const [isFilled, setFilled] = useState(false);
  const {isShown, keyboardHeight, focus, blur, close} = useInputVisibility(box);
  const canShowGuide = useDelayedFlag(isShown && !hideAtGuide);
  // true from the call that opens the input until the input closes, so that a delayed focus can't open it again
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = isShown;
    return () => {
      isOpen.current = false;
    };
  }, [isShown]);
  const giveFocus = useFocusWithRetry(() => (isOpen.current ? box.current?.input?.textInput : undefined));
  useBackToClose(isShown, close);

  useHandle(ref, {
    handleOpenCommentInput(given) {
      if (given) parent.current = given;
      openings.current += 1;
      isOpen.current = true;
      setReplyToName(parent.current.replyToName);
      box.current?.offerRepost(parent.current.showRepost === true);
      giveFocus(FOCUS_DELAY);
    },
  });

  const {isPublishing, publish} = usePublishing(publishComment, box, () => {
    const [target, opening] = [parent.current, openings.current];
    // when the response comes, the user may already be writing another comment
    return {target, isLatest: () => opening === openings.current, isStillOpen: () => isOpen.current, close};
  });
  // a double tap on the button must not close the input while the comment is sent
  useBlockPresses(isShown && `publishing: ${isPublishing}`);

  const Guide = atGuideType && !(atGuideType === 'feedDetail' && hideAtGuide) ? guides[atGuideType] : undefined;
  return (
    <View
      aria-hidden={!isShown}
      accessibilityViewIsModal={isShown}
      style={[styles.layer, isShown ? styles.up : styles.down]}
    >
      {isShown && (
        <Pressable accessibilityRole="button" accessibilityLabel="关闭" onPress={close} style={styles.rest} />
      )}
      <View>
        <CommentInputBox
          ref={box}
          isShow={isShown}
          placeholder={replyToName ? `回复 ${replyToName}` : placeholder}
          atGuideType={atGuideType}
          onCommentSubmit={publish}
          onFocus={focus}
          onBlur={blur}
          onFilled={setFilled}
        />
        {Guide && <Guide isShow={canShowGuide} isHidden={!isShown || isFilled} bottom={INPUT_BAR_HEIGHT} />}
      </View>
      <View style={[styles.foot, {height: bottomInset(keyboardHeight)}]} />
      {isShown && isPublishing && (
        <Pressable accessibilityLabel="关闭" onPress={close} style={StyleSheet.absoluteFill}>
          <LoadingOverlay style={styles.transparent} />
        </Pressable>
      )}
    </View>
  );
}

/** Milliseconds to wait for a keyboard event after the focus. Hardware keyboards and browsers send no such event. */
const KEYBOARD_DELAY = isBrowser ? 0 : 500;

/** Shows the input once its field has the focus, and hides it with the keyboard. */
function useInputVisibility(box: {readonly current: CommentInputBoxHandle | null}) {
  const [isShown, setShown] = useState(false);
  const [keyboardHeight, setKeyboardHeight] = useState(0);
  const hasFocus = useRef(false);
  const hasKeyboard = useRef(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [moves] = useState(() => ({
    focus() {
      hasFocus.current = true;
      clearTimeout(timer.current);
      // on iOS the keyboard event may come before the focus
      if (hasKeyboard.current) return setShown(true);
      timer.current = setTimeout(() => hasFocus.current && setShown(true), KEYBOARD_DELAY);
    },
    blur() {
      hasFocus.current = false;
    },
    close() {
      clearTimeout(timer.current);
      setShown(false);
      box.current?.input?.textInput?.blur();
    },
  }));
  useEffect(() => {
    const listeners = addKeyboardListener(
      ({endCoordinates}) => {
        hasKeyboard.current = true;
        setKeyboardHeight(endCoordinates.height);
        setShown(hasFocus.current);
      },
      () => {
        hasKeyboard.current = false;
        setKeyboardHeight(0);
        setShown(false);
        if (osName === 'android') box.current?.input?.textInput?.blur();
      },
    );
    return () => {
      clearTimeout(timer.current);
      removeKeyboardListener(listeners);
    };
  }, [box]);
  return {isShown, keyboardHeight, ...moves};
}

const HINT_DELAY = 300;

/** Returns true once `canBeSeen` has been true for `HINT_DELAY` milliseconds, and from then on. */
function useDelayedFlag(canBeSeen: boolean) {
  const [isOn, setOn] = useState(false);
  useEffect(() => {
    if (!canBeSeen || isOn) return;
    const timer = setTimeout(() => setOn(true), HINT_DELAY);
    return () => clearTimeout(timer);
  }, [canBeSeen, isOn]);
  return isOn;
}

interface Sending {
  target: CommentParent;
  isLatest: () => boolean;
  /** Whether the input is still open, so that the user sees his text. */
  isStillOpen: () => boolean;
  close: () => void;
}

/**
 * Publishes the text that is in the field when the user presses the button. The text stays there until it is published.
 */
function usePublishing(
  publishComment: CommentInputFormProps['publishComment'],
  box: {readonly current: CommentInputBoxHandle | null},
  start: () => Sending,
) {
  const [isPublishing, setPublishing] = useState(false);
  const isBusy = useRef(false);

  async function publish() {
    const {input, isRepost} = box.current ?? {};
    if (isBusy.current || !input || !publishComment) return;
    const {content: text, atUserActiveList} = input;
    if (!text) return showToast({text: '请输入内容'});
    if (text.length > MAX_LENGTHS.comment) return showToast({text: '同学，你话太多了'});

    isBusy.current = true;
    setPublishing(true);
    const {target, isLatest, isStillOpen, close} = start();
    setStringAsync(text).catch(() => undefined);
    const atUsers = atUserActiveList.map(({id, nickname = ''}) => ({id, nickname}));
    // the checkbox can be hidden for this comment and still be checked from another one
    const repostFlag = Boolean(isRepost && target.showRepost);
    const result = await outcome(publishComment, payloadOf(target, text, atUsers, repostFlag));
    isBusy.current = false;
    setPublishing(false);
    if (!result.ok) {
      const {error} = result;
      if (isFeedGone(error) || isGroupGone(error)) showToast({text: GONE_TEXT});
      // once the input is closed, the user can't see that the text is still in the field
      else if (!isStillOpen()) showToast({text: '发布失败'});
      return;
    }

    const {point} = (result.value ?? {}) as {point?: number};
    if (target.type === 'feed') showToast({text: point ? `评论成功，积分+${point}` : '评论成功', type: 'success'});
    // the user has changed the text since it was sent, so the field keeps the new text
    if (box.current?.input?.content !== text) return;
    box.current.clear();
    if (isLatest()) close();
  }
  return {isPublishing, publish};
}

function payloadOf(
  parent: CommentParent,
  text: string,
  atUsers: CommentPayload['commentInfo']['atUsers'],
  repostFlag: boolean,
): CommentPayload {
  const {id = '', type = 'feed', parentInfo, replyTo, notifyPayload, feedId} = parent;
  const abstract = trimString(text, MAX_LENGTHS.abstract);
  return {
    parentInfo: {id, type, parentInfo: parentReference(parentInfo)},
    commentInfo: {text, replyTo, parentType: type, atUsers, abstract},
    notifyPayload,
    repostFlag,
    ...(type === 'status' && repostFlag && {feedId}),
  };
}

const styles = StyleSheet.create({
  layer: {position: 'absolute', left: 0, right: 0, bottom: 0, zIndex: 2000},
  up: {top: 0, backgroundColor: Colors.alphaBlack04},
  down: {height: 0, overflow: CLIP_OVERFLOW},
  rest: {flex: 1},
  foot: {backgroundColor: Colors.white},
  transparent: {backgroundColor: Colors.trans},
});
