import type {PickedImage} from '@/app/platform/imagePicker';
import {hideKeyboard} from '@/app/platform/keyboard';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {showToast} from '../../overlays/Toast';
import {EditorBridgeMessages as Messages, MSG_SPLIT} from './EditorBridgeMessages';
import {emptyValue, isWebAddress, type RichTextInputProps} from './editorProps';
import type {MenuType} from './editorTools';
import type {PublishEditor, PublishValue} from './publishEditor';
import {TextPictures, valueOfDraft} from './TextPictures';

interface EditorHost {
  call(name: string, ...args: string[]): void;
  openImageSheet(): void;
  props(): RichTextInputProps;
  /** Re-renders the toolbar and the loading indicator. */
  draw(): void;
}

/** The positions in `Tools` of all tools except "hide". They are disabled in the title, which has no formatting. */
const NOT_IN_TITLES = [0, 1, 2, 3, 4];

/** Connects the app to `bridgedEditor`, the web page of the old editor, by text messages. */
export class SimditorEditor implements PublishEditor {
  publishValue: PublishValue = emptyValue();
  toolState: Partial<Record<MenuType, boolean>> = {};
  isBarShown = false;
  disableIndexs: number[] = [];
  isLoading = true;
  private hasLoaded = false;
  private readonly pictures = new TextPictures({
    value: () => this.publishValue,
    onChange: text => this.reportChange(text),
    sendPicture: (address, picture) => this.host.call('knowPicture', address, picture),
    showCover: (address, percent) => {
      if (percent === 0) this.send(Messages.COVER_START_UPLOAD + MSG_SPLIT + address);
      else if (!address || isWebAddress(address)) this.send(Messages.COVER_END_UPLOAD + MSG_SPLIT + address);
      else this.send(Messages.COVER_UPLOAD_PROGRESS + MSG_SPLIT + percent);
    },
    insert: address => this.send(`editImg${MSG_SPLIT}${address}`),
  });

  constructor(private readonly host: EditorHost) {}

  uploadPictures = () => this.pictures.upload();

  insertPicture = (address: string, place: PicturePlace) => this.pictures.take(address, place);

  private send(text: string) {
    this.host.call('receive', text);
  }

  hideKeyboard = hideKeyboard;

  blur = () => this.send(Messages.HIDE_KEYBOARD);

  hideToolBar = () => {
    this.isBarShown = false;
    this.host.draw();
  };

  toolToBridge = (text: string) => {
    if (text === 'image') return;
    if (text === 'underline' || text === 'strikethrough') {
      this.toolState = {...this.toolState, [text]: !this.toolState[text]};
      this.host.draw();
    }
    this.send(text);
  };

  private showBar(disableIndexs: number[]) {
    this.isBarShown = true;
    this.disableIndexs = disableIndexs;
    this.host.draw();
  }

  private reportChange(text: string) {
    this.host.props().editCallback?.(text);
  }

  /** Sends the draft to the web page, or the current text if the page has loaded again. */
  private loadDraft() {
    const {initialValue} = this.host.props();
    if (!this.hasLoaded && initialValue) Object.assign(this.publishValue, valueOfDraft(initialValue));
    this.hasLoaded = true;
    const {cover, title, content} = this.publishValue;
    const address = cover.url || cover.localPath;
    if (address) this.send(Messages.LOAD_DRAFT_COVER + MSG_SPLIT + address);
    if (title) this.send(`editTitle${MSG_SPLIT}${title}`);
    if (content) this.send(`editStr${MSG_SPLIT}${content}`);
    this.pictures.show();
  }

  onMessage = (message: string) => {
    const end = message.indexOf(MSG_SPLIT);
    const type = end < 0 ? message : message.slice(0, end);
    this.handlers[type]?.(end < 0 ? '' : message.slice(end + 1));
  };

  private readonly handlers: Record<string, ((payload: string) => void) | undefined> = {
    [Messages.COVER_OPEN_PICKER]: () => this.host.openImageSheet(),
    [Messages.COVER_DELETE]: () => {
      this.publishValue.cover = {localPath: '', url: ''};
    },
    [Messages.TITLE_GET_FOCUS]: () => this.showBar(NOT_IN_TITLES),
    [Messages.TITLE_START_EDIT]: payload => {
      this.publishValue.title = payload.trim();
      this.reportChange(this.publishValue.title);
    },
    [Messages.CONTENT_GET_FOCUS]: () => this.showBar([]),
    [Messages.LOAD_DRAFT]: () => this.loadDraft(),
    [Messages.COUNTER]: payload => {
      this.publishValue.wordCount = Number(payload);
    },
    [Messages.CONTENTS]: payload => {
      this.publishValue.content = this.pictures.read(payload);
      this.reportChange(payload);
    },
    [Messages.STATUS]: payload => {
      const {type, value} = JSON.parse(payload);
      this.toolState = {...this.toolState, [type]: value};
      this.host.draw();
    },
    SAY: text => showToast({text}),
    [Messages.LOAD_DATA_END]: () => {
      this.isLoading = false;
      this.host.draw();
    },
  };

  onPicking = (place: PicturePlace) => (isPicking: boolean) =>
    this.host.props().pickCallback?.(isPicking ? place : undefined);

  onPicked = async (image: PickedImage) => {
    if (image.mime.includes('image/')) await this.pictures.add(image, true);
  };

  insertImage = async (image: PickedImage) => {
    this.send(`preInsertImg${MSG_SPLIT}`);
    await this.pictures.add(image, false);
    // hides the page's loading indicator, even if the picture couldn't be read
    this.send(`editImg${MSG_SPLIT}`);
  };
}
