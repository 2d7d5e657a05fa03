import {useEffect, useRef, useState} from 'react';
import {Image, Pressable, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import type {PickedImage} from '@/app/platform/imagePicker';
import {watchConnection} from '@/app/platform/network';
import {uploadFile} from '@/app/services/upload';
import type {ActionSheetHandle} from '../../menus/actionSheet';
import {showToast} from '../../overlays/Toast';
import {PAGE_HEIGHT, PAGE_WIDTH} from '../../pageMetrics';
import {ImageSheet} from '../../pictures/ImageSheet';
import {TouchButton} from '../../TouchButton';
import {MSG_SPLIT} from './EditorBridgeMessages';
import {EditorPopMenu} from './EditorPopMenu';
import {type MenuType, Tools, toolMenus} from './editorTools';

interface EditorToolBarProps {
  toolState: Partial<Record<MenuType, boolean>>;
  toolToBridge: (text: string) => void;
  hideKeyboard: () => void;
  disableIndexs: number[];
  hideToolBar: () => void;
  insertImage: (image: PickedImage) => void;
  onPicking: (isPicking: boolean) => void;
}

const NONE = -1;
const SHEET_DELAY = 550;

/** The toolbar of the old editor. */
export function EditorToolBar(props: EditorToolBarProps) {
  const {toolState, toolToBridge, hideKeyboard, disableIndexs, hideToolBar, insertImage, onPicking} = props;
  const [selected, setSelected] = useState(NONE);
  const [isMenuShown, showMenu] = useState(false);
  const isConnected = useRef(true);
  const sheet = useRef<ActionSheetHandle>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    const stop = watchConnection(isOn => {
      isConnected.current = isOn;
    });
    return () => {
      clearTimeout(timer.current);
      stop();
    };
  }, []);

  const select = (index: number, command: string) => {
    const hasMenu = Boolean(toolMenus[Tools[index]?.toolType]);
    showMenu(hasMenu && (index !== selected || !isMenuShown));
    setSelected(index);
    toolToBridge(command);
    if (command === 'hide') hideToolBar();
  };
  const press = (index: number) => {
    const {toolType} = Tools[index];
    select(index, toolType);
    if (toolType === 'hide') hideKeyboard();
    if (toolType !== 'image') return;
    if (!isConnected.current) return showToast({text: '离线写作不支持插图'});
    timer.current = setTimeout(() => sheet.current?.actionSheet.show(), SHEET_DELAY);
  };
  const close = () => {
    setSelected(NONE);
    showMenu(false);
  };

  async function insert(picked: PickedImage) {
    const {mime, path} = picked;
    if (!mime.startsWith('video/')) return insertImage(picked);
    toolToBridge(`preInsertVideo${MSG_SPLIT}`);
    try {
      const {savedPos} = await uploadFile({mime, fileUri: path});
      toolToBridge(`editVideo${MSG_SPLIT}${savedPos}`);
    } catch (error) {
      console.warn('A video could not be uploaded', error);
      showToast({text: '网络错误'});
      // `editVideo` without a URL only hides the page's loading indicator
      toolToBridge(`editVideo${MSG_SPLIT}`);
    }
  }

  const items = isMenuShown ? toolMenus[Tools[selected]?.toolType] : undefined;
  return (
    <View style={styles.bar}>
      {items && <Pressable accessibilityLabel="关闭菜单" onPress={close} style={styles.backdrop} />}
      {Tools.map(({toolType, label, icon}, index) => {
        const isDisabled = disableIndexs.includes(index);
        return (
          <TouchButton
            key={toolType}
            changeOpacity
            disabled={isDisabled}
            accessibilityLabel={label}
            onPress={() => press(index)}
            buttonStyle={[styles.place, toolType === 'hide' && styles.last]}
            style={[styles.tool, isDisabled && styles.disabled]}
          >
            <Image source={icon} />
          </TouchButton>
        );
      })}
      {items && (
        <EditorPopMenu
          selectedIndex={selected}
          items={items}
          toolState={toolState}
          onSelect={menuType => select(selected, menuType)}
        />
      )}
      <ImageSheet ref={sheet} callback={insert} onPicking={onPicking} isForText={() => true} withVideos includeBase64 />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    flexDirection: 'row',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.BrColor,
    backgroundColor: Colors.white,
  },
  // covers the page: a press outside the open menu closes it
  backdrop: {position: 'absolute', bottom: 0, left: 0, width: PAGE_WIDTH, height: PAGE_HEIGHT},
  place: {width: PAGE_WIDTH / 6},
  last: {borderLeftWidth: StyleSheet.hairlineWidth, borderColor: Colors.BrColor},
  tool: {height: 50, alignItems: 'center', justifyContent: 'center'},
  disabled: {opacity: 0.3},
});
