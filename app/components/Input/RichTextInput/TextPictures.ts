import type {PickedImage} from '@/app/platform/imagePicker';
import {unformatHtml} from '@/app/services/HtmlTextUtils';
import {
  findPicture,
  isPickedAddress,
  pickedAddressesIn,
  storePicture,
  uploadPicture,
  withUploadedUrls,
} from '@/app/services/pickedPictures';
import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {showToast} from '../../overlays/Toast';
import {isWebAddress, type RichTextInputProps} from './editorProps';
import type {PublishValue} from './publishEditor';

interface Editor {
  value: () => PublishValue;
  /** Called after each change that `TextPictures` makes to the cover or the text. */
  onChange: (text: string) => void;
  /** Sends the picture for a "picked:…" address to the editor's web page. */
  sendPicture: (address: string, picture: string) => void;
  /** `percent` is the progress of the upload: 0 at its start, 100 at its end. */
  showCover: (address: string, percent: number) => void;
  insert: (address: string) => void;
}

/** The cover in a saved draft. File paths are dropped: earlier versions saved them, but picked files are temporary. */
export const coverFromAddress = (address = ''): PublishValue['cover'] => ({
  localPath: isPickedAddress(address) ? address : '',
  url: isWebAddress(address) ? address : '',
});

/** The initial value of an editor that opens a draft. */
export const valueOfDraft = ({cover, title, content}: NonNullable<RichTextInputProps['initialValue']>) => ({
  cover: coverFromAddress(cover?.url),
  title: title?.trim() ?? '',
  content: unformatHtml(content),
});

/** Handles the pictures of a text that is being written: they show at once and are uploaded in the background. */
export class TextPictures {
  /** The "picked:…" addresses whose pictures were sent to the editor's web page. */
  private sentPictures = new Set<string>();
  private markShown = () => {};
  private readonly shown = new Promise<void>(resolve => {
    this.markShown = resolve;
  });

  constructor(private readonly editor: Editor) {}

  private know(address: string, picture = '') {
    this.sentPictures.add(address);
    if (picture) this.editor.sendPicture(address, picture);
  }

  private isCover(address: string) {
    const {cover} = this.editor.value();
    return cover.localPath === address && !cover.url;
  }

  private pendingAddresses() {
    const {cover, content} = this.editor.value();
    return pickedAddressesIn((cover.url ? '' : cover.localPath) + content);
  }

  add = (image: PickedImage, isCover: boolean) => this.put(storePicture(image), isCover);

  /** Inserts a picture that was picked before the editor opened. Waits until the web page has its text. */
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
      editor.onChange(address);
      await this.uploadOne(address);
    } catch (error) {
      console.warn('A picture could not be uploaded', error);
      showToast({text: '网络错误'});
    }
  }

  private async uploadOne(address: string) {
    const {editor} = this;
    const url = await uploadPicture(address, percent => this.isCover(address) && editor.showCover(address, percent));
    this.know(address, url);
    const value = editor.value();
    value.content = withUploadedUrls(value.content);
    if (this.isCover(address)) {
      value.cover = {localPath: address, url};
      editor.showCover(url, 100);
    }
    editor.onChange(url);
  }

  /**
   * Returns the web page's text with the URLs of uploaded pictures. If the user has pasted a picture from another text,
   * this also sends the picture to the web page and uploads it.
   */
  read(content: string): string {
    for (const address of pickedAddressesIn(content)) {
      if (this.sentPictures.has(address)) continue;
      this.sentPictures.add(address);
      findPicture(address)
        .then(picture => this.know(address, picture))
        .then(() => this.uploadOne(address))
        .catch(error => console.warn('A pasted picture could not be uploaded', error));
    }
    return withUploadedUrls(content);
  }

  /**
   * Uploads the remaining pictures and shows the progress of the cover. Called when the web page has received its text.
   */
  async show() {
    this.markShown();
    this.sentPictures = new Set(this.pendingAddresses());
    for (const address of this.sentPictures) {
      const picture = await findPicture(address);
      this.know(address, picture);
      // without `picture`, another device has to upload the cover: 100 hides the progress
      if (this.isCover(address)) this.editor.showCover(address, picture ? 0 : 100);
    }
    await this.upload();
  }

  /** Uploads the remaining pictures; resolves with false if an upload has failed. */
  async upload(): Promise<boolean> {
    const sent = this.pendingAddresses().map(address => this.uploadOne(address));
    const ends = await Promise.allSettled(sent);
    return ends.every(({status}) => status === 'fulfilled');
  }
}
