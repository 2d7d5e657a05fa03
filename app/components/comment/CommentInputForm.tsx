import {setStringAsync} from 'expo-clipboard';
import {type Ref, useEffect, useRef, useState} from 'react';
import {Pressable, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {isBrowser, osName} from '@/app/platform/os';
import {useHeldPresses} from '@/app/router/PressGuard';
import {trimString} from '@/app/services/CommonUtils';
import {GONE_TEXT} from '@/app/services/cloud';
import {LONGEST} from '@/packages/common/contract/limits';
import {isFeedGone} from '@/packages/common/contract/refusals';
import {outcome} from '@/packages/common/outcome';
import type {ActionParams} from '@/packages/common/params';
import {isGroupGone} from '@/packages/content/actions/groupSupport';
import {useGivingFocus} from '../form/useGivingFocus';
import {ActivityDetailAtGuide, FeedDetailAtGuide, TimelineDetailAtGuide} from '../mentions/AtGuide';
import {addKeyboardListener, footAbove, removeKeyboardListener} from '../overlays/keyboard';
import {LoadingOverlay} from '../overlays/LoadingOverlay';
import {showToast} from '../overlays/Toast';
import {useBackToClose} from '../overlays/useBackToClose';
import {CLIPPED} from '../pageMetrics';
import {useHandle} from '../useHandle';
import {CommentInputBox, type CommentInputBoxHandle, INPUT_BAR_HEIGHT} from './CommentInputBox';
import {type CommentParent, type CommentPayload, placeOf} from './commentParent';

export interface CommentInputHandle {
  /** Lets the reader write under that object; without one, under the last. */
  handleOpenCommentInput(parent?: CommentParent): void;
}

const guides = {
  feedDetail: FeedDetailAtGuide,
  timelineDetail: TimelineDetailAtGuide,
  activityDetail: ActivityDetailAtGuide,
};

interface CommentInputFormProps {
  /** Answers the points that the comment earned. */
  publishComment?: (payload: ActionParams<CommentPayload>) => unknown;
  placeholder?: string;
  /** The page whose hint shows. */
  atGuideType?: keyof typeof guides;
  hideAtGuide?: boolean;
  ref?: Ref<CommentInputHandle>;
}

const OPENING = 100;

/** The comment input of a page: drawn last, and out of sight until the page opens it. */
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
  const {isUp, keyboardHeight, focus, blur, goDown} = useRising(box);
  const isTipArmed = useArmed(isUp && !hideAtGuide);
  // from the moment it is asked for until it goes down: what has gone down at once doesn't come up again
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = isUp;
    return () => {
      isOpen.current = false;
    };
  }, [isUp]);
  const giveFocus = useGivingFocus(() => (isOpen.current ? box.current?.input?.textInput : undefined));
  useBackToClose(isUp, goDown);
  useHeldPresses(isUp);

  useHandle(ref, {
    handleOpenCommentInput(given) {
      if (given) parent.current = given;
      openings.current += 1;
      isOpen.current = true;
      setReplyToName(parent.current.replyToName);
      box.current?.offerRepost(parent.current.showRepost === true);
      giveFocus(OPENING);
    },
  });

  const {isPublishing, publish} = usePublishing(publishComment, box, () => {
    const [target, opening] = [parent.current, openings.current];
    // the reader may be about to answer another comment by then
    return {target, isLatest: () => opening === openings.current, isInView: () => isOpen.current, goDown};
  });

  const Guide = atGuideType && !(atGuideType === 'feedDetail' && hideAtGuide) ? guides[atGuideType] : undefined;
  return (
    <View aria-hidden={!isUp} accessibilityViewIsModal={isUp} style={[styles.layer, isUp ? styles.up : styles.down]}>
      {isUp && <Pressable accessibilityRole="button" accessibilityLabel="关闭" onPress={goDown} style={styles.rest} />}
      <View>
        <CommentInputBox
          ref={box}
          isShow={isUp}
          placeholder={replyToName ? `回复 ${replyToName}` : placeholder}
          atGuideType={atGuideType}
          onCommentSubmit={publish}
          onFocus={focus}
          onBlur={blur}
          onFilled={setFilled}
        />
        {Guide && <Guide isShow={isTipArmed} isHidden={!isUp || isFilled} bottom={INPUT_BAR_HEIGHT} />}
      </View>
      <View style={[styles.foot, {height: footAbove(keyboardHeight)}]} />
      {isUp && isPublishing && (
        <Pressable accessibilityLabel="关闭" onPress={goDown} style={StyleSheet.absoluteFill}>
          <LoadingOverlay style={styles.transparent} />
        </Pressable>
      )}
    </View>
  );
}

/** A keyboard that shows tells so at once. One of plastic never does, nor does a browser's. */
const KEYBOARD_COMES = isBrowser ? 0 : 500;

/** The input is up while one can write in it. */
function useRising(box: {readonly current: CommentInputBoxHandle | null}) {
  const [isUp, setUp] = useState(false);
  const [keyboardHeight, setKeyboardHeight] = useState(0);
  const hasFocus = useRef(false);
  const hasKeyboard = useRef(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [moves] = useState(() => ({
    focus() {
      hasFocus.current = true;
      clearTimeout(timer.current);
      // on iOS the keyboard may tell of itself first
      if (hasKeyboard.current) return setUp(true);
      timer.current = setTimeout(() => hasFocus.current && setUp(true), KEYBOARD_COMES);
    },
    blur() {
      hasFocus.current = false;
    },
    goDown() {
      clearTimeout(timer.current);
      setUp(false);
      box.current?.input?.textInput?.blur();
    },
  }));
  useEffect(() => {
    const listeners = addKeyboardListener(
      ({endCoordinates}) => {
        hasKeyboard.current = true;
        setKeyboardHeight(endCoordinates.height);
        setUp(hasFocus.current);
      },
      () => {
        hasKeyboard.current = false;
        setKeyboardHeight(0);
        setUp(false);
        if (osName === 'android') box.current?.input?.textInput?.blur();
      },
    );
    return () => {
      clearTimeout(timer.current);
      removeKeyboardListener(listeners);
    };
  }, [box]);
  return {isUp, keyboardHeight, ...moves};
}

const ARMING = 300;

/** From a moment after it first could be seen, for good. */
function useArmed(canBeSeen: boolean) {
  const [isArmed, setArmed] = useState(false);
  useEffect(() => {
    if (!canBeSeen || isArmed) return;
    const timer = setTimeout(() => setArmed(true), ARMING);
    return () => clearTimeout(timer);
  }, [canBeSeen, isArmed]);
  return isArmed;
}

interface Sending {
  target: CommentParent;
  isLatest: () => boolean;
  /** Whether the reader still sees what he wrote. */
  isInView: () => boolean;
  goDown: () => void;
}

/** Sends what stands in the box at the press; the text stays until it is published. */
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
    if (text.length > LONGEST.comment) return showToast({text: '同学，你话太多了'});

    isBusy.current = true;
    setPublishing(true);
    const {target, isLatest, isInView, goDown} = start();
    setStringAsync(text).catch(() => undefined);
    const atUsers = atUserActiveList.map(({id, nickname = ''}) => ({id, nickname}));
    // a choice made for another comment may not show here
    const repostFlag = Boolean(isRepost && target.showRepost);
    const result = await outcome(publishComment, payloadOf(target, text, atUsers, repostFlag));
    isBusy.current = false;
    setPublishing(false);
    if (!result.ok) {
      const {error} = result;
      if (isFeedGone(error) || isGroupGone(error)) showToast({text: GONE_TEXT});
      // where the text stands it tells by itself that it hasn't gone out
      else if (!isInView()) showToast({text: '发布失败'});
      return;
    }

    const {point} = (result.value ?? {}) as {point?: number};
    if (target.type === 'feed') showToast({text: point ? `评论成功，积分+${point}` : '评论成功', type: 'success'});
    // what was typed since isn't published yet
    if (box.current?.input?.content !== text) return;
    box.current.clear();
    if (isLatest()) goDown();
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
  const abstract = trimString(text, LONGEST.abstract);
  return {
    parentInfo: {id, type, parentInfo: placeOf(parentInfo)},
    commentInfo: {text, replyTo, parentType: type, atUsers, abstract},
    notifyPayload,
    repostFlag,
    ...(type === 'status' && repostFlag && {feedId}),
  };
}

const styles = StyleSheet.create({
  layer: {position: 'absolute', left: 0, right: 0, bottom: 0, zIndex: 2000},
  up: {top: 0, backgroundColor: Colors.alphaBlack04},
  down: {height: 0, overflow: CLIPPED},
  rest: {flex: 1},
  foot: {backgroundColor: Colors.white},
  transparent: {backgroundColor: Colors.trans},
});
