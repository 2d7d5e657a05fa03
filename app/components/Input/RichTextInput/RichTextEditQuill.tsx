import {memo, useEffect, useLayoutEffect, useRef, useState} from 'react';
import {StyleSheet, TextInput, View} from 'react-native';
import {onHideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {WebView, type WebViewHandle} from '@/app/platform/WebView';
import {articleEditorPage} from '@/app/webpages/articleEditor';
import {LoadingView} from '../../lists/LoadingView';
import type {ActionSheetHandle} from '../../menus/actionSheet';
import {bottomInset, useKeyboardHeight} from '../../overlays/keyboard';
import {showToast} from '../../overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT, PAGE_WIDTH} from '../../pageMetrics';
import {ImageSheet} from '../../pictures/ImageSheet';
import type {RichTextInputProps} from './editorProps';
import {QuillEditor} from './QuillEditor';

const isIos = osName === 'ios';
const FULL_HEIGHT = PAGE_HEIGHT - NAV_BAR_HEIGHT;
const UNTIL_LAID_OUT = 500;

const Page = memo(WebView);
const loading = () => <LoadingView style={StyleSheet.absoluteFill} />;
const onError = () => showToast({text: '加载错误'});

/** The editor for current systems. On old systems `RichTextInput` shows `RichTextEditSimditor`. */
export function RichTextEditQuill(props: RichTextInputProps) {
  const page = useRef<WebViewHandle>(null);
  const sheet = useRef<ActionSheetHandle>(null);
  const hiddenField = useRef<TextInput>(null);
  const latest = useRef(props);
  useLayoutEffect(() => {
    latest.current = props;
  });
  const [editor] = useState(
    () =>
      new QuillEditor({
        call: (name, ...args) => page.current?.call(name, ...args),
        openImageSheet: () => sheet.current?.actionSheet.show(),
        showKeyboard: () => isIos && hiddenField.current?.focus(),
        props: () => latest.current,
      }),
  );
  useEffect(() => {
    latest.current.refCallback?.(editor);
    return () => latest.current.refCallback?.();
  }, [editor]);

  useEffect(() => onHideKeyboard(() => page.current?.call('hideKeyboard')), []);

  const keyboard = useKeyboardHeight();
  const [loads, setLoads] = useState(0);
  // less than `FULL_HEIGHT` while the offline notice shows above the editor
  const [availableHeight, setAvailableHeight] = useState(FULL_HEIGHT);
  const height = availableHeight - keyboard;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a web page that has loaded again needs the heights, too
  useEffect(() => {
    if (!isIos) return;
    const sendHeights = () => {
      page.current?.call('setBodyHeight', String(height));
      page.current?.call('setKeyboardHeight', String(keyboard));
    };
    sendHeights();
    // the first call may come before the web page has been laid out
    const timer = setTimeout(sendHeights, UNTIL_LAID_OUT);
    return () => clearTimeout(timer);
  }, [height, keyboard, loads]);
  const [onLoad] = useState(() => () => {
    editor.onLoad();
    setLoads(count => count + 1);
  });

  return (
    <View
      style={[styles.page, !isIos && {paddingBottom: bottomInset(keyboard)}]}
      onLayout={({nativeEvent}) => setAvailableHeight(nativeEvent.layout.height)}
    >
      <Page
        ref={page}
        html={articleEditorPage}
        isEditor
        onMessage={editor.onMessage}
        onLoad={onLoad}
        onError={onError}
        renderLoading={loading}
        {...(isIos && {width: PAGE_WIDTH, height})}
      />
      {isIos && <TextInput ref={hiddenField} style={styles.hidden} accessible={false} />}
      <ImageSheet
        ref={sheet}
        callback={editor.onPicked}
        onPicking={editor.onPicking}
        isForText={editor.isForText}
        includeBase64
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1},
  hidden: {height: 0, padding: 0},
});
