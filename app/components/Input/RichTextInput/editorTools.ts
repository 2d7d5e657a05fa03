import type {ImageSourcePropType} from 'react-native';
import * as images from '@/app/img';

/** The tools of `EditorToolBar`, in their order. `disableIndexs` refers to their positions. */
export const Tools = [
  {toolType: 'image', label: '插入图片', icon: images.EditorImage},
  {toolType: 'font', label: '文字', icon: images.EditorFont},
  {toolType: 'align', label: '对齐', icon: images.EditorAlign},
  {toolType: 'undo', label: '撤销', icon: images.EditorUndo},
  {toolType: 'redo', label: '重做', icon: images.EditorRedo},
  {toolType: 'hide', label: '收起键盘', icon: images.EditorHide},
] as const;

export type ToolType = (typeof Tools)[number]['toolType'];

const entry = <T extends string>(menuType: T, label: string, icon: ImageSourcePropType, lit: ImageSourcePropType) => ({
  menuType,
  label,
  icon,
  iconSelected: lit,
});

const fontItems = [
  entry('bold', '加粗', images.EditorMenuBold, images.EditorMenuBoldSelected),
  entry('italic', '斜体', images.EditorMenuItalic, images.EditorMenuItalicSelected),
  entry('underline', '下划线', images.EditorMenuUnderline, images.EditorMenuUnderlineSelected),
  entry('strikethrough', '删除线', images.EditorMenuStrikethrough, images.EditorMenuStrikethroughSelected),
  entry('blockquote', '引用', images.EditorMenuBlockquote, images.EditorMenuBlockquoteSelected),
  entry('h2', '标题', images.EditorMenuH2, images.EditorMenuH2Selected),
  entry('h3', '小标题', images.EditorMenuH3, images.EditorMenuH3Selected),
  entry('p', '正文', images.EditorMenuP, images.EditorMenuPSelected),
];
const alignItems = [
  entry('left', '居左', images.EditorMenuLeft, images.EditorMenuLeftSelected),
  entry('center', '居中', images.EditorMenuCenter, images.EditorMenuCenterSelected),
  entry('right', '居右', images.EditorMenuRight, images.EditorMenuRightSelected),
];

export const AllPopMenus = [...fontItems, ...alignItems];
export type MenuItem = (typeof AllPopMenus)[number];
export type MenuType = MenuItem['menuType'];

/** The menus of the tools that open one. All other tools act at once. */
export const toolMenus: Partial<Record<ToolType, MenuItem[]>> = {font: fontItems, align: alignItems};
