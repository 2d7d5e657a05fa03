import type {PickedImage} from '@/app/platform/imagePicker';
import {hideKeyboard} from '@/app/platform/keyboard';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {showToast} from '../../overlays/Toast';
import {PAGE_WIDTH} from '../../pageMetrics';
import {emptyValue, isWebAddress, type RichTextInputProps, readMessage} from './editorProps';
import type {PublishEditor, PublishParams, PublishValue} from './publishEditor';
import {TextPictures, valueOfDraft} from './TextPictures';

interface EditorHost {
  /** Calls a function of the web page; does nothing before the page has loaded. */
  call(name: string, ...args: string[]): void;
  openImageSheet(): void;
  showKeyboard(): void;
  props(): RichTextInputProps;
}

interface Request {
  params: PublishParams;
  callback: (params: PublishParams) => void;
}

const COVER = 'OPEN_COVER_IMAGE_PICKER';
const WIDTH = String(PAGE_WIDTH);

/** Connects the app to `articleEditor`, the web page in which the user writes an article. */
export class QuillEditor implements PublishEditor {
  publishValue: PublishValue = emptyValue();
  private pickerKind = '';
  private request?: Request;
  private awaitsValue = false;
  private hasLoaded = false;
  private readonly pictures = new TextPictures({
    value: () => this.publishValue,
    onChange: text => this.reportChange(text),
    sendPicture: (address, picture) => this.host.call('knowPicture', address, picture),
    showCover: (address, percent) => this.host.call('uploadCoverImage', address, String(percent), WIDTH),
    insert: address => this.host.call('setContentImage', address),
  });

  constructor(private readonly host: EditorHost) {}

  uploadPictures = () => this.pictures.upload();

  insertPicture = (address: string, place: PicturePlace) => this.pictures.take(address, place);

  hideKeyboard = hideKeyboard;

  setPublishValueCallback(request: Request) {
    this.request = request;
  }

  getPublishValue() {
    this.awaitsValue = true;
    this.host.call('getPublishValue');
  }

  /** Sends the draft to the web page, or the current text if the page has loaded again. */
  onLoad = () => {
    const {initialValue} = this.host.props();
    if (!this.hasLoaded && initialValue) Object.assign(this.publishValue, valueOfDraft(initialValue));
    if (this.hasLoaded || initialValue) this.show();
    this.hasLoaded = true;
    if (this.awaitsValue) this.getPublishValue();
  };

  private show() {
    const {cover, title, content} = this.publishValue;
    this.host.call('uploadCoverImage', cover.url || cover.localPath, '100', WIDTH);
    this.host.call('setTitleValue', title);
    this.host.call('setContentValue', content);
    this.pictures.show();
  }

  onMessage = (message: string) => {
    const {type, payload} = readMessage(message) ?? {};
    if (type === undefined || payload === undefined) return;
    this.handlers[type]?.(payload);
  };

  private readonly handlers: Record<string, (payload: string) => void> = {
    [COVER]: () => this.pick(COVER),
    OPEN_CONTENT_IMAGE_PICKER: () => this.pick('OPEN_CONTENT_IMAGE_PICKER'),
    DELETE_COVER_IMAGE: () => {
      this.publishValue.cover = {localPath: '', url: ''};
      this.reportChange(this.publishValue.content);
    },
    GET_TITLE_VALUE: payload => {
      this.publishValue.title = payload.trim();
      this.reportChange(this.publishValue.title);
    },
    GET_CONTENT: payload => {
      const {content, wordCount} = JSON.parse(payload);
      Object.assign(this.publishValue, {content: this.pictures.read(content), wordCount});
      this.reportChange(payload);
    },
    GET_PUBLISH_VALUE: payload => {
      const {cover, title, content, wordCount} = JSON.parse(payload);
      this.awaitsValue = false;
      this.publishValue = {
        cover: this.coverOf(cover),
        title: title.trim(),
        content: this.pictures.read(content),
        wordCount,
      };
      this.reportChange(payload);
      this.request?.callback(this.request.params);
    },
    SAY: text => showToast({text}),
    SHOW_KEYBOARD: () => this.host.showKeyboard(),
  };

  private coverOf(address = '') {
    const {cover} = this.publishValue;
    // the web page may still send the local address of a cover whose upload has finished: keep the URL
    if (address && address === cover.localPath) return cover;
    return isWebAddress(address) ? {localPath: '', url: address} : {localPath: address, url: ''};
  }

  private reportChange(text: string) {
    this.host.props().editCallback?.(text);
  }

  private pick(kind: string) {
    this.pickerKind = kind;
    this.host.openImageSheet();
  }

  isForText = () => this.pickerKind !== COVER;

  onPicking = (isPicking: boolean) =>
    this.host.props().pickCallback?.(isPicking ? (this.isForText() ? 'text' : 'cover') : undefined);

  onPicked = async (image: PickedImage) => {
    if (image.mime.includes('image/')) await this.pictures.add(image, !this.isForText());
  };
}
