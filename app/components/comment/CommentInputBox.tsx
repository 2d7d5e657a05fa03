import {type Ref, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {AtGuideType} from '../mentions/AtGuide';
import {AtMentionInput, type AtMentionInputHandle} from '../mentions/AtMentionInput';
import {openAtPicker} from '../mentions/openAtPicker';
import {useHandle} from '../useHandle';
import {CommentInputBar, type CommentInputBarHandle} from './CommentInputBar';

export interface CommentInputBoxHandle {
  readonly input: AtMentionInputHandle | null;
  /** Whether the user has chosen to forward the article with the comment. */
  readonly isRepost: boolean;
  /** Shows or hides the checkbox for `isRepost`; its value stays. */
  offerRepost(isOffered: boolean): void;
  /** Call this after a comment was published. */
  clear(): void;
}

interface CommentInputBoxProps {
  isShow: boolean;
  placeholder: string;
  atGuideType?: AtGuideType;
  onCommentSubmit: () => void;
  onFocus: () => void;
  onBlur: () => void;
  onFilled: (isFilled: boolean) => void;
  ref?: Ref<CommentInputBoxHandle>;
}

export const INPUT_BAR_HEIGHT = 52;

/** The text field of the comment input, with the bar below it. */
export function CommentInputBox({
  isShow,
  placeholder,
  atGuideType,
  onCommentSubmit,
  onFocus,
  onBlur,
  onFilled,
  ref,
}: CommentInputBoxProps) {
  const input = useRef<AtMentionInputHandle>(null);
  const bar = useRef<CommentInputBarHandle>(null);
  const [canRepost, setCanRepost] = useState(false);
  const isRepost = useRef(false);
  useHandle(ref, {
    get input() {
      return input.current;
    },
    get isRepost() {
      return isRepost.current;
    },
    offerRepost(isOffered) {
      setCanRepost(isOffered);
      bar.current?.handleToggleShowSelect(isOffered);
    },
    clear() {
      input.current?.cleanTextInput();
      bar.current?.handleResetSelect(false);
      isRepost.current = false;
    },
  });

  // on the page of an activity, opening the picker for mentions doesn't mark the hint about mentions as seen
  const guideType = atGuideType === 'activityDetail' ? undefined : atGuideType;
  return (
    <View style={styles.box}>
      <AtMentionInput
        ref={input}
        maxLength={null}
        placeholder={placeholder}
        onFocus={onFocus}
        onBlur={onBlur}
        onFilled={onFilled}
        // the Tab key must not reach the field while it is out of sight
        tabIndex={isShow ? 0 : -1}
        inputStyle={styles.input}
      />
      {isShow && (
        <CommentInputBar
          ref={bar}
          showRepost={canRepost}
          isSelect={isRepost.current}
          message="同时转发到我的动态"
          handleChooseAt={() => openAtPicker(input.current, guideType)}
          handleSubmit={onCommentSubmit}
          selectCallback={value => {
            isRepost.current = value;
          }}
          containerStyle={styles.bar}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {paddingTop: 12, backgroundColor: Colors.white},
  input: {height: 80, paddingHorizontal: 15, fontSize: Sizes.font15, lineHeight: 22},
  bar: {height: INPUT_BAR_HEIGHT, justifyContent: 'center'},
});
