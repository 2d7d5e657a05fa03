import {useRef, useState} from 'react';
import {Image, StyleSheet, Text, TextInput, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {noOutline} from '@/app/components/form/fieldStyles';
import {openActionSheetWith, WARNING_COLOR} from '@/app/components/menus/actionSheet';
import {bottomInset, useKeyboardHeight} from '@/app/components/overlays/keyboard';
import {showToast} from '@/app/components/overlays/Toast';
import {LINE_HEIGHT_SCALE} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {picture} from '@/app/img/picture';
import {clearFieldInSafari} from '@/app/platform/clearFieldInSafari';
import type {PickedImage} from '@/app/platform/imagePicker';
import {isBrowser} from '@/app/platform/os';
import {preventBlurProps} from '@/app/router/PressGuard';
import type {ChatPayload} from '@/packages/messaging/api/sending';
import {msgTypes} from '@/packages/messaging/MessengerConstants';
import {pickSingle, pickSingleWithCamera} from './ImagePickerUtils';
import {fileNameOf, storePickedFile} from './MediaFileUtils';

/** A message without the id of its chat. */
export type OutgoingMessage = Omit<ChatPayload, 'conversationId'> & {uri?: string};

interface ChatInputBarProps {
  onSubmitMessage: (payload: OutgoingMessage) => void;
  peerId?: string;
  userId?: string;
}

const photo = picture(require('../img/chat_photo.png'));

const ONE_LINE = 23;
const LOWEST = 28;
const HIGHEST = 54;

/** Sends a text, a picture or a video. */
export function ChatInputBar({onSubmitMessage}: ChatInputBarProps) {
  const [currentText, setText] = useState('');
  const [inputHeight, setHeight] = useState(LOWEST);
  const field = useRef<TextInput>(null);
  const keyboardPadding = bottomInset(useKeyboardHeight());

  function send() {
    if (!currentText) return;
    onSubmitMessage({text: currentText, type: msgTypes.MSG_TEXT});
    clearFieldInSafari(field.current);
    setText('');
    setHeight(LOWEST);
  }

  async function sendPicked({path, mime}: PickedImage) {
    const isVideo = mime.toLowerCase().includes('video/');
    const type = isVideo ? msgTypes.MSG_VIDEO : msgTypes.MSG_IMAGE;
    try {
      const localUri = await storePickedFile(path, mime, type);
      const text = isVideo ? '[视频消息]' : '[图片消息]';
      onSubmitMessage({text, type, uri: localUri, fileName: fileNameOf(localUri), attributes: {localUri}});
    } catch {
      showToast({text: '操作失败'});
    }
  }

  const choose = () =>
    openActionSheetWith([
      ['拍照', () => pickSingleWithCamera(undefined, sendPicked), WARNING_COLOR],
      ['从相册选择', () => pickSingle(undefined, sendPicked)],
    ]);

  return (
    <View style={[styles.bar, {paddingBottom: keyboardPadding}]}>
      <Divider />
      <View style={styles.row}>
        <TouchButton changeOpacity onPress={choose} accessibilityLabel="发送图片" buttonStyle={styles.photo}>
          <Image source={photo} />
        </TouchButton>
        <TextInput
          ref={field}
          multiline
          placeholder="请输入消息"
          placeholderTextColor={Colors.textB4}
          value={currentText}
          onChangeText={setText}
          onContentSizeChange={({nativeEvent}) => {
            const {height} = nativeEvent.contentSize;
            setHeight(height > ONE_LINE ? height : LOWEST);
          }}
          // only browsers need a height: native fields grow with their text, on iOS only if no height is set
          style={[styles.input, styles.scrolling, noOutline, isBrowser && {height: inputHeight}]}
        />
        <TouchButton changeOpacity onPress={send} buttonStyle={styles.send} {...preventBlurProps}>
          <Text style={[styles.sendText, !currentText && styles.idle]}>发送</Text>
        </TouchButton>
      </View>
      <Divider />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'flex-end', paddingHorizontal: 12, paddingVertical: 9},
  photo: {width: 30, height: 30},
  input: {
    flex: 1,
    minHeight: LOWEST,
    maxHeight: HIGHEST * LINE_HEIGHT_SCALE,
    marginHorizontal: 10,
    paddingHorizontal: 10,
    paddingVertical: 2,
    borderRadius: 6,
    backgroundColor: Colors.bgColor,
    fontSize: Sizes.font14,
    // one line with padding is as high as `LOWEST`, two lines almost as high as `HIGHEST`
    lineHeight: 24,
    color: Colors.text21,
    textAlignVertical: 'center',
  },
  // without this, browsers scroll only the letters of the current line into view, and cut off the line above
  scrolling: {scrollPadding: 6} as object,
  send: {height: 30, paddingHorizontal: 4, justifyContent: 'center'},
  sendText: {fontSize: Sizes.font15, color: Colors.text81f0},
  idle: {color: Colors.text96},
});
