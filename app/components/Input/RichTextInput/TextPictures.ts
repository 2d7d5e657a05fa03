import type {PickedImage} from '@/app/platform/imagePicker';
import {unformatHtml} from '@/app/services/HtmlTextUtils';
import {
  findPicture,
  isPicked,
  keepPicture,
  pickedIn,
  uploadPicture,
  withAddresses,
} from '@/app/services/pickedPictures';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {showToast} from '../../overlays/Toast';
import {isWeb, type RichTextInputProps} from './editorProps';
import type {PublishValue} from './publishEditor';

interface Editor {
  value: () => PublishValue;
  /** After each change of the value. */
  tell: (text: string) => void;
  /** Shows the editor's page what an address stands for. */
  know: (address: string, picture: string) => void;
  /** 0 begins, 100 ends. */
  showCover: (address: string, percent: number) => void;
  /** Into the body. */
  insert: (address: string) => void;
}

/** What a draft says of its cover. The path of a picker's file doesn't count: earlier versions saved it. */
export const coverAt = (address = ''): PublishValue['cover'] => ({
  localPath: isPicked(address) ? address : '',
  url: isWeb(address) ? address : '',
});

/** What an editor begins with. */
export const valueOfDraft = ({cover, title, content}: NonNullable<RichTextInputProps['initialValue']>) => ({
  cover: coverAt(cover?.url),
  title: title?.trim() ?? '',
  content: unformatHtml(content),
});

/** The pictures of a text that is written: they stand in it at once, and are uploaded beside the writing. */
export class TextPictures {
  /** What the editor's page has heard of. */
  private told = new Set<string>();
  private markShown = () => {};
  private readonly shown = new Promise<void>(resolve => {
    this.markShown = resolve;
  });

  constructor(private readonly editor: Editor) {}

  private know(address: string, picture = '') {
    this.told.add(address);
    if (picture) this.editor.know(address, picture);
  }

  private isCover(address: string) {
    const {cover} = this.editor.value();
    return cover.localPath === address && !cover.url;
  }

  private waiting() {
    const {cover, content} = this.editor.value();
    return pickedIn((cover.url ? '' : cover.localPath) + content);
  }

  add = (image: PickedImage, isCover: boolean) => this.put(keepPicture(image), isCover);

  /** One that was kept before the editor was there; the text comes first. */
  async take(address: string, place: PicturePlace) {
    await this.shown;
    await this.put(address, place === 'cover');
  }

  private async put(kept: string | Promise<string>, isCover: boolean) {
    const {editor} = this;
    try {
      const address = await kept;
      this.know(address, await findPicture(address));
      if (isCover) {
        editor.value().cover = {localPath: address, url: ''};
        editor.showCover(address, 0);
      } else editor.insert(address);
      editor.tell(address);
      await this.send(address);
    } catch (error) {
      console.warn('A picture could not be uploaded', error);
      showToast({text: '网络错误'});
    }
  }

  private async send(address: string) {
    const {editor} = this;
    const url = await uploadPicture(address, percent => this.isCover(address) && editor.showCover(address, percent));
    this.know(address, url);
    const value = editor.value();
    value.content = withAddresses(value.content);
    if (this.isCover(address)) {
      value.cover = {localPath: address, url};
      editor.showCover(url, 100);
    }
    editor.tell(url);
  }

  /** The text as the page tells it. What is pasted from another text brings pictures that this page can't show yet. */
  read(content: string): string {
    for (const address of pickedIn(content)) {
      if (this.told.has(address)) continue;
      this.told.add(address);
      findPicture(address)
        .then(picture => this.know(address, picture))
        .then(() => this.send(address))
        .catch(error => console.warn('A pasted picture could not be uploaded', error));
    }
    return withAddresses(content);
  }

  /** After the page has got the text. */
  async show() {
    this.markShown();
    this.told = new Set(this.waiting());
    for (const address of this.told) {
      const picture = await findPicture(address);
      this.know(address, picture);
      // one that lies on another device stays in the draft: there it can still be uploaded
      if (this.isCover(address)) this.editor.showCover(address, picture ? 0 : 100);
    }
    await this.upload();
  }

  /** Uploads what the backend doesn't have yet; false when something of it is left. */
  async upload(): Promise<boolean> {
    const sent = this.waiting().map(address => this.send(address));
    const ends = await Promise.allSettled(sent);
    return ends.every(({status}) => status === 'fulfilled');
  }
}
