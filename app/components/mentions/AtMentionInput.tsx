import {type Ref, useEffect, useImperativeHandle, useRef, useState} from 'react';
import {type StyleProp, StyleSheet, Text, TextInput, type TextInputProps, type TextStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isBrowser, osName} from '@/app/platform/os';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {noOutline} from '../form/fieldStyles';
import {useFocusWithRetry} from '../form/useFocusWithRetry';
import {showToast} from '../overlays/Toast';
import {
  addedText,
  changeText,
  findMentions,
  insertMention,
  isInsideMention,
  type MentionText,
  type MentionUser,
} from './mentionRules';

export interface AtMentionInputHandle {
  readonly content: string;
  /** The users who are mentioned in the text. */
  readonly atUserActiveList: readonly MentionUser[];
  /**
   * Returns the text and its mentions without changing a word that is being composed. Reading `content` or
   * `atUserActiveList` can change such a word.
   */
  peek(): Pick<MentionText, 'content' | 'activeUsers'>;
  readonly textInput: TextInput | null;
  /** Set this before the picker opens, so that the field gets the focus back afterwards. */
  isChooseAt: boolean;
  /** Called by the picker, without a user if none was chosen. */
  handleChooseAtCallback(user?: MentionUser): void;
  cleanTextInput(): void;
}

export interface AtMentionInputProps extends Omit<TextInputProps, 'style' | 'value' | 'ref' | 'maxLength'> {
  /** The initial text; `atUsers` are the users mentioned in it. */
  content?: string;
  atUsers?: readonly MentionUser[];
  /** Null allows any length. */
  maxLength?: number | null;
  inputStyle?: StyleProp<TextStyle>;
  /** Called when the field gets a text, and when it becomes empty. */
  onFilled?: (isFilled: boolean) => void;
  /** Called after each change with the whole text, including a word that is still being composed. */
  onWritten?: (typed: string) => void;
  ref?: Ref<AtMentionInputHandle>;
}

/** The fields that only browsers add to a change event. */
interface BrowserInput {
  isComposing?: boolean;
  target?: {selectionStart?: number};
}

/** Only Android can show parts of a field's text in another colour. */
const showsColours = osName === 'android' && !isBrowser;

/** iOS puts this space between the syllables of a word that is being composed. Nothing else shows the composition. */
const COMPOSING = '\u2006';

/** A text field with several lines that knows which users are mentioned in its text. */
export function AtMentionInput({
  content,
  atUsers,
  maxLength = MAX_LENGTHS.repost,
  placeholder = `聊聊分享的理由(${MAX_LENGTHS.repost}字以内)`,
  inputStyle,
  onFilled,
  onWritten,
  ref,
  onBlur,
  ...rest
}: AtMentionInputProps) {
  const textInput = useRef<TextInput>(null);
  const {text, typed, cursor, isCaretHidden, ...field} = useMentions(content, atUsers);
  const giveFocus = useFocusWithRetry(() => textInput.current);
  const isFilled = typed !== '';
  useEffect(() => onFilled?.(isFilled), [isFilled, onFilled]);
  const lastTyped = useRef(typed);
  useEffect(() => {
    if (lastTyped.current !== typed) onWritten?.(typed);
    lastTyped.current = typed;
  }, [typed, onWritten]);

  const [handle] = useState<AtMentionInputHandle>(() => ({
    get content() {
      return field.read().content;
    },
    get atUserActiveList() {
      return field.read().activeUsers;
    },
    get textInput() {
      return textInput.current;
    },
    peek: field.peek,
    isChooseAt: false,
    handleChooseAtCallback(user) {
      if (handle.isChooseAt) giveFocus();
      if (user?.id && field.insert(user)) handle.isChooseAt = false;
    },
    cleanTextInput: () => field.change(''),
  }));
  useImperativeHandle(ref, () => handle, [handle]);

  const isComposing = useRef(false);
  const {read} = field;
  // applies the mention rules after each composed word, because `changeText` can handle only one edit at a time
  useEffect(() => {
    const element = isBrowser ? (textInput.current as unknown as EventTarget) : undefined;
    element?.addEventListener('compositionend', read);
    return () => element?.removeEventListener('compositionend', read);
  }, [read]);
  return (
    <TextInput
      ref={textInput}
      multiline
      submitBehavior="newline"
      placeholder={placeholder}
      placeholderTextColor={Colors.textB4}
      selectionColor={Colors.mainColor}
      underlineColorAndroid="transparent"
      maxLength={maxLength ?? undefined}
      value={showsColours ? undefined : typed}
      selection={cursor}
      caretHidden={isCaretHidden}
      onChange={({nativeEvent}) => {
        const event = nativeEvent as BrowserInput;
        isComposing.current = event.isComposing === true;
        field.trackCursor(event.target?.selectionStart);
      }}
      onChangeText={next => {
        if (isComposing.current || next.includes(COMPOSING)) return field.compose(next);
        // `TextInput` cuts a pasted text at `maxLength` without telling the user
        if (maxLength && next.length >= maxLength && field.countAdded(next) > 1) showToast({text: '同学，你话太多了'});
        field.change(next);
      }}
      onSelectionChange={({nativeEvent}) => field.select(nativeEvent.selection.start)}
      onBlur={event => {
        field.read();
        onBlur?.(event);
      }}
      style={[styles.input, inputStyle]}
      {...rest}
    >
      {showsColours && <ColouredText text={text} />}
    </TextInput>
  );
}

const ColouredText = ({text}: {text: MentionText}) => (
  <Text>
    {text.pieces.map((piece, index) => (
      <Text key={index} style={piece.isMention ? styles.mention : styles.plain}>
        {piece.text}
      </Text>
    ))}
  </Text>
);

interface Shown {
  text: MentionText;
  /** The text in the field, including a word that is still being composed: `text` doesn't contain that word yet. */
  typed: string;
  /** The position to which the cursor has to move; undefined once it is there. */
  cursor?: {start: number; end: number};
}

/** The text of a field and its mentions. */
function useMentions(content?: string, atUsers?: readonly MentionUser[]) {
  const [shown, setShown] = useState<Shown>(() => {
    const text = findMentions(content, atUsers);
    return {text, typed: text.content};
  });
  const [isCaretHidden, setCaretHidden] = useState(false);
  const latest = useRef({...shown, insertAt: 0});

  // these functions read `latest`, because the next event can come before the next render
  const [field] = useState(() => {
    const show = (next: Shown) => {
      latest.current = {...latest.current, cursor: undefined, ...next};
      setShown(next);
    };
    const put = (text: MentionText) => {
      const {content: typed, cursor: start} = text;
      show({text, typed, cursor: {start, end: start}});
      latest.current.insertAt = start;
    };
    const field = {
      change(typed: string) {
        const text = changeText(latest.current.text, typed);
        // a text that differs from the typed one moves the cursor to the end of the field, so `put` also sets the
        // cursor
        if (text.content === typed) show({text, typed});
        else put(text);
      },
      /** The number of characters that a change adds. */
      countAdded: (typed: string) => Array.from(addedText(latest.current.text, typed)).length,
      compose: (typed: string) => show({text: latest.current.text, typed}),
      /** Stores the cursor's position for `insert`. In browsers, typing reports no change of the selection. */
      trackCursor(start = latest.current.insertAt) {
        latest.current.insertAt = start;
      },
      peek: () => changeText(latest.current.text, latest.current.typed.replaceAll(COMPOSING, '')),
      /** Applies the mention rules to the text, including an unfinished word, and returns it. */
      read() {
        const {text, typed} = latest.current;
        if (text.content !== typed) field.change(typed.replaceAll(COMPOSING, ''));
        return latest.current.text;
      },
      insert(user: MentionUser) {
        const old = field.read();
        const at = Math.min(latest.current.insertAt, old.content.length);
        const text = insertMention(old, user, at);
        if (text !== old) put(text);
        return text !== old;
      },
      select(start: number) {
        const {text, typed, cursor} = latest.current;
        latest.current.insertAt = start;
        setCaretHidden(isInsideMention(text, start));
        if (cursor) show({text, typed});
      },
    };
    return field;
  });
  return {...shown, ...field, isCaretHidden};
}

const styles = StyleSheet.create({
  input: {
    padding: 0,
    fontSize: Sizes.font14,
    lineHeight: 20,
    color: Colors.mainTextColor,
    textAlignVertical: 'top',
    ...noOutline,
  },
  mention: {color: Colors.blue7B},
  plain: {color: Colors.mainTextColor},
});
