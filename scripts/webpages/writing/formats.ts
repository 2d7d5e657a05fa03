import {BlockEmbed} from 'quill/blots/block';
import Quill from 'quill/core';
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

/** Our own scheme leads to pages of the application. */
class AnyLink extends Link {
  static PROTOCOL_WHITELIST = [...Link.PROTOCOL_WHITELIST, 'appwexa'];
}

/** One that isn't uploaded yet stands in the text under an address that no browser knows. */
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

/** What is played: the library's own films are pages in frames, which articles don't show. */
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

Quill.register({'modules/clipboard': Clipboard, 'modules/table': Table}, true);
for (const format of Object.values(formats)) Quill.register(format as any, true);

export {Quill};
