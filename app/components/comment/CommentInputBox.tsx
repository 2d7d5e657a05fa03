import {type Ref, useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {Reachable} from '@/app/router/Reachable';
import {type AtGuideType, markAtGuideSeen} from '../mentions/AtGuide';
import {AtMentionInput, type AtMentionInputHandle} from '../mentions/AtMentionInput';
import {useHandle} from '../useHandle';
import {CommentInputBar, type CommentInputBarHandle} from './CommentInputBar';

export interface CommentInputBoxHandle {
  readonly input: AtMentionInputHandle | null;
  readonly bar: CommentInputBarHandle | null;
  /** Whether the comment is forwarded too. */
  readonly isRepost: boolean;
  /** After a comment was published. */
  clear(): void;
}

interface CommentInputBoxProps {
  isShow: boolean;
  placeholder: string;
  atGuideType?: AtGuideType;
  onCommentSubmit: () => void;
  onFocus: () => void;
  ref?: Ref<CommentInputBoxHandle>;
}

export const INPUT_BAR_HEIGHT = 52;

/** The field of the comment input, with the bar under it. */
export function CommentInputBox({
  isShow,
  placeholder,
  atGuideType,
  onCommentSubmit,
  onFocus,
  ref,
}: CommentInputBoxProps) {
  const input = useRef<AtMentionInputHandle>(null);
  const bar = useRef<CommentInputBarHandle>(null);
  const isRepost = useRef(false);
  useHandle(ref, {
    get input() {
      return input.current;
    },
    get bar() {
      return bar.current;
    },
    get isRepost() {
      return isRepost.current;
    },
    clear() {
      input.current?.cleanTextInput();
      bar.current?.handleResetSelect(false);
      isRepost.current = false;
    },
  });

  function chooseAt() {
    const field = input.current;
    if (!field) return;
    if (atGuideType === 'feedDetail' || atGuideType === 'timelineDetail') markAtGuideSeen(atGuideType);
    field.textInput?.blur();
    field.isChooseAt = true;
    open('CHOOSE_AT_VIEW', {
      idList: field.atUserActiveList.map(({id}) => id),
      chooseAtCallback: field.handleChooseAtCallback,
    });
  }

  return (
    <View style={styles.box}>
      <AtMentionInput
        ref={input}
        maxLength={null}
        placeholder={placeholder}
        onFocus={onFocus}
        // out of sight it is reached only by what opens it
        tabIndex={isShow ? 0 : -1}
        inputStyle={styles.input}
      />
      <View style={{height: isShow ? INPUT_BAR_HEIGHT : 0}}>
        <Reachable isCovered={!isShow}>
          <CommentInputBar
            ref={bar}
            message="同时转发到我的动态"
            handleChooseAt={chooseAt}
            handleSubmit={onCommentSubmit}
            selectCallback={value => {
              isRepost.current = value;
            }}
            containerStyle={styles.bar}
          />
        </Reachable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {paddingTop: 12, backgroundColor: Colors.white},
  input: {height: 80, paddingHorizontal: 15, fontSize: Sizes.font15, lineHeight: 22},
  bar: {height: INPUT_BAR_HEIGHT, justifyContent: 'center'},
});
