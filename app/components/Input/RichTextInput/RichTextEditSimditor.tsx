import {memo, useEffect, useLayoutEffect, useReducer, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {onHideKeyboard} from '@/app/platform/keyboard';
import {WebView, type WebViewHandle} from '@/app/platform/WebView';
import {bridgedEditorPage} from '@/app/webpages/bridgedEditor';
import {LoadingView} from '../../lists/LoadingView';
import type {ActionSheetHandle} from '../../menus/actionSheet';
import {addKeyboardListener, bottomInset, removeKeyboardListener} from '../../overlays/keyboard';
import {ImageSheet} from '../../pictures/ImageSheet';
import {EditorToolBar} from './EditorToolBar';
import type {RichTextInputProps} from './editorProps';
import {SimditorEditor} from './SimditorEditor';

const Page = memo(WebView);

/** The editor on old systems. Its toolbar is part of the app, not of the web page. */
export function RichTextEditSimditor(props: RichTextInputProps) {
  const page = useRef<WebViewHandle>(null);
  const sheet = useRef<ActionSheetHandle>(null);
  const latest = useRef(props);
  useLayoutEffect(() => {
    latest.current = props;
  });
  const [, draw] = useReducer((count: number) => count + 1, 0);
  const [editor] = useState(
    () =>
      new SimditorEditor({
        call: (name, ...args) => page.current?.call(name, ...args),
        openImageSheet: () => sheet.current?.actionSheet.show(),
        props: () => latest.current,
        draw,
      }),
  );
  useEffect(() => onHideKeyboard(editor.blur), [editor]);
  const [keyboardHeight, setKeyboardHeight] = useState(0);
  useEffect(() => {
    latest.current.refCallback?.(editor);
    const listeners = addKeyboardListener(
      ({endCoordinates}) => setKeyboardHeight(endCoordinates.height),
      () => {
        setKeyboardHeight(0);
        editor.hideToolBar();
      },
    );
    return () => {
      latest.current.refCallback?.();
      removeKeyboardListener(listeners);
    };
  }, [editor]);

  return (
    <View style={[styles.page, {paddingBottom: bottomInset(keyboardHeight)}]}>
      <View style={styles.page}>
        <Page ref={page} html={bridgedEditorPage} isEditor onMessage={editor.onMessage} />
        {editor.isBarShown && (
          <EditorToolBar
            toolState={editor.toolState}
            toolToBridge={editor.toolToBridge}
            hideKeyboard={editor.hideKeyboard}
            disableIndexs={editor.disableIndexs}
            hideToolBar={editor.hideToolBar}
            insertImage={editor.insertImage}
            onPicking={editor.onPicking('text')}
          />
        )}
      </View>
      {editor.isLoading && (
        <View style={[StyleSheet.absoluteFill, styles.cover]}>
          <LoadingView style={StyleSheet.absoluteFill} />
        </View>
      )}
      <ImageSheet ref={sheet} callback={editor.onPicked} onPicking={editor.onPicking('cover')} includeBase64 />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1},
  cover: {backgroundColor: 'white'},
});
