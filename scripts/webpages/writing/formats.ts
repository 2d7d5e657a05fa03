import {BlockEmbed} from 'quill/blots/block';
import Cursor from 'quill/blots/cursor';
import QuillCore from 'quill/core';
import {AlignStyle} from 'quill/formats/align';
import {BackgroundStyle} from 'quill/formats/background';
import Blockquote from 'quill/formats/blockquote';
import Bold from 'quill/formats/bold';
import {Code} from 'quill/formats/code';
import {ColorStyle} from 'quill/formats/color';
import Header from 'quill/formats/header';
import Image from 'quill/formats/image';
import Indent from 'quill/formats/indent';
import Italic from 'quill/formats/italic';
import Link from 'quill/formats/link';
import List from 'quill/formats/list';
import Script from 'quill/formats/script';
import Strike from 'quill/formats/strike';
import Underline from 'quill/formats/underline';
import Table from 'quill/modules/table';
import {Clipboard} from './Clipboard';
import {addressOf, isPicked, showPicked} from './pictures';

/**
 * The library's invisible character at the caret, which has the formats of the letters that the user types next. The
 * library expects these letters behind it, but browsers also insert them in front of it.
 */
class Caret extends Cursor {
  optimize(context?: unknown) {
    super.optimize(context);
    // if a composition ends with several lines, the browser copies the invisible character; the copy becomes ordinary
    // text
    if (!this.selection) this.replaceWith('text', this.domNode.textContent!.replaceAll(Cursor.CONTENTS, ''));
  }

  restore() {
    const {selection, scroll, textNode} = this;
    if (!this.parent || selection.composing) return null;
    const start = selection.getNativeRange()?.start;
    const isInside = start?.node === textNode;
    // nothing was typed at the invisible character, for instance because a composition was cancelled: it stays
    if (isInside && textNode.data === Cursor.CONTENTS) return null;
    const isEmpty = !textNode.data.replaceAll(Cursor.CONTENTS, '');
    const isBefore = isInside && !textNode.data.slice(0, start!.offset).includes(Cursor.CONTENTS);
    const [place] = isEmpty ? selection.getRange() : [];
    const range = super.restore();
    // without the focus, setting the caret would open the keyboard again
    if (!selection.hasFocus()) return null;
    if (place) {
      // `optimize` joins the texts on both sides of the invisible character; a caret in the second text would be lost
      scroll.optimize([], {});
      const [startNode, startOffset, endNode, endOffset] = selection.rangeToNative(place);
      return startNode && endNode && {startNode, startOffset, endNode, endOffset};
    }
    return range && isBefore ? {startNode: range.startNode, startOffset: range.startOffset + 1} : range;
  }
}

/** Also allows links with our own scheme, which open pages of the application. */
class AnyLink extends Link {
  static PROTOCOL_WHITELIST = [...Link.PROTOCOL_WHITELIST, 'appwexa'];
}

/** A picture that the user has picked has a `picked:` address, which browsers can't load: see `showPicked`. */
class Picture extends Image {
  static create(address: string) {
    const node = Image.create(address) as Element;
    if (isPicked(address)) showPicked(node, address);
    return node;
  }

  static value = addressOf;
}

class Line extends BlockEmbed {
  static blotName = 'line';
  static tagName = 'HR';
}

/** Video and audio. The library's own videos are pages in iframes, which articles don't show. */
const media = (name: string, tag: string) =>
  class extends BlockEmbed {
    static blotName = name;
    static tagName = tag;

    static create(address: string) {
      const node = document.createElement(tag);
      node.setAttribute('src', address);
      node.setAttribute('controls', '');
      node.setAttribute('preload', 'metadata');
      return node;
    }

    static value = (node: Element) => node.getAttribute('src') ?? node.querySelector('source')?.getAttribute('src');
  };

const formats = {
  AlignStyle,
  BackgroundStyle,
  Blockquote,
  Bold,
  Caret,
  Code,
  ColorStyle,
  Header,
  Picture,
  Indent,
  Italic,
  AnyLink,
  List,
  Script,
  Strike,
  Underline,
  Line,
  Film: media('video', 'VIDEO'),
  Sound: media('audio', 'AUDIO'),
};

export class Quill extends QuillCore {
  /**
   * Resets the library's selection first. Otherwise, after a tap beside the invisible character (`Caret`), the library
   * would insert this character in front of itself, in an endless loop.
   */
  format(...given: Parameters<QuillCore['format']>) {
    const {selection} = this;
    if (selection.cursor.parent) {
      selection.lastRange = null;
      selection.update('silent');
    }
    return super.format(...given);
  }
}

Quill.register({'modules/clipboard': Clipboard, 'modules/table': Table}, true);
for (const format of Object.values(formats)) Quill.register(format as any, true);
