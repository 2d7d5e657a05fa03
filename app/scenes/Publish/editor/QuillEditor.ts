import {hideKeyboard} from '@/app/components/form/hideKeyboard';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import type {PickedImage} from '@/app/platform/imagePicker';
import {unformatHtml} from '@/app/services/HtmlTextUtils';
import type {PublishEditor, PublishParams, PublishValue} from '@/app/services/publishing';
import {uploadFile} from '@/app/services/upload';
import {emptyValue, isWeb, type RichTextInputProps, readMessage} from './editorProps';
import {uploadCover} from './uploadCover';

interface Surroundings {
  /** Calls a function of the page, if it is there. */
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

/** What stands between the page in which an article is written and the application around it. */
export class QuillEditor implements PublishEditor {
  publishValue: PublishValue = emptyValue();
  private pickerKind = '';
  private request?: Request;
  private awaitsValue = false;
  private hasLoaded = false;
  /** The last cover that was picked, for a page that can't read files. */
  private picture?: {path: string; data: string};

  constructor(private readonly around: Surroundings) {}

  hideKeyboard() {
    this.around.call('hideKeyboard');
    hideKeyboard();
  }

  setPublishValueCallback(request: Request) {
    this.request = request;
  }

  getPublishValue() {
    this.awaitsValue = true;
    this.around.call('getPublishValue');
  }

  /** The page is ready: it gets the draft, or, if it had been there before, what was written since. */
  onLoad = () => {
    const {initialValue} = this.around.props();
    if (!this.hasLoaded && initialValue) {
      const {cover, title, content} = initialValue;
      this.publishValue.cover = {localPath: '', url: isWeb(cover?.url) ? cover.url : ''};
      this.publishValue.title = title?.trim() ?? '';
      this.publishValue.content = unformatHtml(content);
    }
    if (this.hasLoaded || initialValue) this.show();
    this.hasLoaded = true;
    if (this.awaitsValue) this.getPublishValue();
  };

  private show() {
    const {cover, title, content} = this.publishValue;
    if (!cover.url) this.tellPicture();
    this.around.call('uploadCoverImage', cover.url || cover.localPath, '100', WIDTH);
    this.around.call('setTitleValue', title);
    this.around.call('setContentValue', content);
  }

  private tellPicture() {
    if (this.picture) this.around.call('knowPicture', this.picture.path, this.picture.data);
  }

  onMessage = (message: string) => {
    const {type, payload} = readMessage(message) ?? {};
    if (type === undefined || payload === undefined) return;
    this.answers[type]?.(payload);
  };

  private readonly answers: Record<string, (payload: string) => void> = {
    [COVER]: () => this.pick(COVER),
    OPEN_CONTENT_IMAGE_PICKER: () => this.pick('OPEN_CONTENT_IMAGE_PICKER'),
    DELETE_COVER_IMAGE: () => {
      this.publishValue.cover = {localPath: '', url: ''};
      this.tell(this.publishValue.content);
    },
    GET_TITLE_VALUE: payload => {
      this.publishValue.title = payload.trim();
      this.tell(this.publishValue.title);
    },
    GET_CONTENT: payload => {
      const {content, wordCount} = JSON.parse(payload);
      Object.assign(this.publishValue, {content, wordCount});
      this.tell(payload);
    },
    GET_PUBLISH_VALUE: payload => {
      const {cover, title, content, wordCount} = JSON.parse(payload);
      this.awaitsValue = false;
      this.publishValue = {cover: this.coverOf(cover), title: title.trim(), content, wordCount};
      this.tell(payload);
      this.request?.callback(this.request.params);
    },
    SHOW_KEYBOARD: () => this.around.showKeyboard(),
  };

  private coverOf(address = '') {
    const {cover} = this.publishValue;
    // the upload may have ended while the page answered
    if (address && address === cover.localPath) return cover;
    return isWeb(address) ? {localPath: '', url: address} : {localPath: address, url: ''};
  }

  private tell(text: string) {
    this.around.props().editCallback?.(text);
  }

  private pick(kind: string) {
    this.pickerKind = kind;
    this.around.openImageSheet();
  }

  onPicked = async (image: PickedImage) => {
    const {mime, path, data} = image;
    if (!mime.includes('image/')) return;
    try {
      if (this.pickerKind === COVER) {
        this.picture = data === undefined ? undefined : {path, data: `data:${mime};base64,${data}`};
        this.tellPicture();
        await uploadCover(image, {
          value: () => this.publishValue,
          tell: address => this.tell(address),
          show: (address, percent) => this.around.call('uploadCoverImage', address, String(percent), WIDTH),
        });
      } else {
        this.tell(path);
        const {savedPos} = await uploadFile({mime, fileUri: path});
        this.tell(savedPos);
        this.around.call('setContentImage', savedPos);
      }
    } catch (error) {
      console.warn('A picture could not be uploaded', error);
    }
  };
}
