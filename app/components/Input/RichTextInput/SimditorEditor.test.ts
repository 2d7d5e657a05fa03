import {menuPosition} from './EditorPopMenu';
import type {RichTextInputProps} from './editorProps';
import {SimditorEditor} from './SimditorEditor';

function begin(initialValue?: RichTextInputProps['initialValue']) {
  const sent: string[] = [];
  const told: string[] = [];
  const editor = new SimditorEditor({
    call: (name, text) => name === 'receive' && sent.push(text),
    openImageSheet: () => undefined,
    props: () => ({initialValue, editCallback: text => told.push(text)}),
    draw: () => undefined,
  });
  return {editor, sent, told, hear: editor.onMessage};
}

test('a web page that loads again gets the current text, not the initial draft', () => {
  const {editor, sent, told, hear} = begin({cover: {url: 'file:///a.png'}, title: ' 枇杷 # 树 ', content: ''});
  hear('LOAD_DRAFT');
  expect(sent.splice(0)).toEqual(['editTitle#枇杷 # 树']);
  hear('TITLE_START_EDIT# 一 # 二 ');
  hear('COUNTER#3');
  hear('CONTENTS#<p>一#二</p>');
  expect(editor.publishValue).toEqual({
    cover: {localPath: '', url: ''},
    title: '一 # 二',
    content: '<p>一#二</p>',
    wordCount: 3,
  });
  expect(told).toEqual(['一 # 二', '<p>一#二</p>']);
  // phones can end the process of a web page; the page then loads again
  hear('LOAD_DRAFT');
  expect(sent).toEqual(['editTitle#一 # 二', 'editStr#<p>一#二</p>']);
});

test('the formatting tools are disabled in the title and enabled in the text', () => {
  const {editor, sent, hear} = begin();
  hear('TITLE_GET_FOCUS');
  expect([editor.isBarShown, editor.disableIndexs]).toEqual([true, [0, 1, 2, 3, 4]]);
  hear('CONTENT_GET_FOCUS');
  expect(editor.disableIndexs).toEqual([]);
  for (const command of ['image', 'underline', 'underline', 'bold']) editor.toolToBridge(command);
  expect(sent).toEqual(['underline', 'underline', 'bold']);
  expect(editor.toolState).toEqual({underline: false});
  hear('STATUS#{"type":"bold","value":true}');
  expect(editor.toolState.bold).toBe(true);
});

test.each([
  ['fonts', 1, 8, 360, {left: 16, width: 250}],
  ['alignment', 2, 3, 360, {left: 100, width: 100}],
  ['fonts on a narrow page', 1, 8, 240, {left: 16, width: 208}],
])('the menu of %s stays within the page', (_name, index, count, pageWidth, place) => {
  expect(menuPosition(index, count, pageWidth)).toEqual(place);
});
