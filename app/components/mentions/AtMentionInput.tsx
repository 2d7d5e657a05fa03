import {type Ref, useEffect, useImperativeHandle, useRef, useState} from 'react';
import {type StyleProp, StyleSheet, Text, TextInput, type TextInputProps, type TextStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isBrowser, osName} from '@/app/platform/os';
import {LONGEST} from '@/packages/common/contract/limits';
import {noFrame} from '../form/fieldStyles';
import {useGivingFocus} from '../form/useGivingFocus';
import {showToast} from '../overlays/Toast';
import {
  addedBy,
  changeText,
  insertMention,
  isInsideMention,
  type MentionText,
  type MentionUser,
  mentionText,
} from './mentionRules';

export interface AtMentionInputHandle {
  readonly content: string;
  /** Those whose mention stands in the text. */
  readonly atUserActiveList: readonly MentionUser[];
  /** Both as they are now; unlike reading them one by one this leaves a word alone that is being composed. */
  peek(): Pick<MentionText, 'content' | 'activeUsers'>;
  readonly textInput: TextInput | null;
  /** Set before the picker opens: then the field takes the focus back. */
  isChooseAt: boolean;
  /** For the picker; it gives nobody when it was left without a choice. */
  handleChooseAtCallback(user?: MentionUser): void;
  cleanTextInput(): void;
}

export interface AtMentionInputProps extends Omit<TextInputProps, 'style' | 'value' | 'ref' | 'maxLength'> {
  /** The text to begin with, and those mentioned in it. */
  content?: string;
  atUsers?: readonly MentionUser[];
  /** With null any length passes. */
  maxLength?: number | null;
  inputStyle?: StyleProp<TextStyle>;
  /** Told when words come into the field, and when the last one has gone. */
  onFilled?: (isFilled: boolean) => void;
  /** Told of each change. */
  onWritten?: (typed: string) => void;
  ref?: Ref<AtMentionInputHandle>;
}

/** What browsers tell with a change. */
interface BrowserInput {
  isComposing?: boolean;
  target?: {selectionStart?: number};
}

/** Only there a field can show parts of its text in a colour of their own. */
const showsColours = osName === 'android' && !isBrowser;

/** iPhones put it between the syllables of a word that is being composed, and don't tell otherwise. */
const COMPOSING = '\u2006';

/** A field for several lines that knows who is mentioned in them. */
export function AtMentionInput({
  content,
  atUsers,
  maxLength = LONGEST.repost,
  placeholder = `聊聊分享的理由(${LONGEST.repost}字以内)`,
  inputStyle,
  onFilled,
  onWritten,
  ref,
  onBlur,
  ...rest
}: AtMentionInputProps) {
  const textInput = useRef<TextInput>(null);
  const {text, typed, cursor, isCaretHidden, ...field} = useMentions(content, atUsers);
  const giveFocus = useGivingFocus(() => textInput.current);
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
  // the rules see one edit at a time: the next word may be composed elsewhere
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
        field.follow(event.target?.selectionStart);
      }}
      onChangeText={next => {
        if (isComposing.current || next.includes(COMPOSING)) return field.compose(next);
        // the field cuts what is pasted, and nobody would notice
        if (maxLength && next.length >= maxLength && field.adds(next) > 1) showToast({text: '同学，你话太多了'});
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
  /** What stands in the field: while a word is being composed, the rules haven't seen it. */
  typed: string;
  /** Where the cursor has to go, until it is there. */
  cursor?: {start: number; end: number};
}

/** The text of a field with its mentions. */
function useMentions(content?: string, atUsers?: readonly MentionUser[]) {
  const [shown, setShown] = useState<Shown>(() => {
    const text = mentionText(content, atUsers);
    return {text, typed: text.content};
  });
  const [isCaretHidden, setCaretHidden] = useState(false);
  const latest = useRef({...shown, insertAt: 0});

  // handlers read what the last event left, drawn or not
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
        // a field puts its cursor to the end when it gets another text than the typed one
        if (text.content === typed) show({text, typed});
        else put(text);
      },
      /** How many characters a change brings. */
      adds: (typed: string) => Array.from(addedBy(latest.current.text, typed)).length,
      compose: (typed: string) => show({text: latest.current.text, typed}),
      /** Browsers tell of a cursor that a key or a press moved, not of one that moved with the text. */
      follow(start = latest.current.insertAt) {
        latest.current.insertAt = start;
      },
      peek: () => changeText(latest.current.text, latest.current.typed.replaceAll(COMPOSING, '')),
      /** The text after the rules, also with a word that nobody finished. */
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
    ...noFrame,
  },
  mention: {color: Colors.blue7B},
  plain: {color: Colors.mainTextColor},
});
