import {showToast} from '@/app/components/overlays/Toast';
import {Categories} from '@/app/constants/AppConfigTables';
import {checkBlankSpace, truncate} from '@/app/services/CommonUtils';
import {delHtmlTag} from '@/app/services/HtmlTextUtils';
import {withUploadedUrls} from '@/app/services/pickedPictures';
import type {PublishPage} from './publishPage';

const ABSTRACT = 100;
const FEWEST_WORDS = 20;
const MOST_WORDS = 30000;

function abstractOf(content: string) {
  const text = delHtmlTag(content);
  if (text.length < ABSTRACT) return text;
  const beginning = truncate(text, ABSTRACT);
  // don't leave half of an HTML entity such as "&lt;"
  const isCut = /^#?\w*;/.test(text.slice(beginning.length));
  return `${isCut ? beginning.replace(/&#?\w*$/, '') : beginning}...`;
}

/** The editor's value as it is saved and published. */
export function getSubmitValue({publishEditor}: PublishPage) {
  const {title = '', content = '', wordCount = 0, cover} = publishEditor?.publishValue ?? {};
  const picture = withUploadedUrls(cover?.url || cover?.localPath || '');
  return {
    title,
    content,
    wordCount: Number.parseInt(String(wordCount), 10) || 0,
    abstract: abstractOf(content),
    images: picture ? [picture] : [],
  };
}

export function isInputEmpty({publishEditor}: PublishPage) {
  const {title, content} = publishEditor?.publishValue ?? {};
  return !title && !content;
}

function faultOf({publishEditor, state}: PublishPage): string | undefined {
  const isActivity = state.category === Categories.ACTIVITY;
  if (!publishEditor) return isActivity ? '活动题图、标题及正文内容不能为空' : '请输入标题及20个正文内容';
  const {cover, title, wordCount} = publishEditor.publishValue;
  if (isActivity && !cover?.localPath && !cover?.url) return '未插入封面图';
  if (checkBlankSpace(title)) return '请输入标题';
  if (!(Number(wordCount) >= FEWEST_WORDS)) return '文章内容不少于20字';
  return Number(wordCount) > MOST_WORDS ? '当前文章内容过长，建议分开书写发布' : undefined;
}

/** Shows a toast if something is missing; returns whether the text can be published. */
export function validateSubmitValues(page: PublishPage): boolean {
  const text = faultOf(page);
  if (text) showToast({text});
  return !text;
}
