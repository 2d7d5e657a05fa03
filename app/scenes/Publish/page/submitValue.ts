import {showToast} from '@/app/components/overlays/Toast';
import {Categories} from '@/app/constants/AppConfigTables';
import {beginningOf, checkBlankSpace} from '@/app/services/CommonUtils';
import {delHtmlTag} from '@/app/services/HtmlTextUtils';
import {withAddresses} from '@/app/services/pickedPictures';
import type {PublishPage} from './publishPage';

const ABSTRACT = 100;
const FEWEST_WORDS = 20;
const MOST_WORDS = 30000;

function abstractOf(content: string) {
  const text = delHtmlTag(content);
  if (text.length < ABSTRACT) return text;
  const beginning = beginningOf(text, ABSTRACT);
  // nor is half of "&lt;" left
  const isCut = /^#?\w*;/.test(text.slice(beginning.length));
  return `${isCut ? beginning.replace(/&#?\w*$/, '') : beginning}...`;
}

/** What is saved and published of the editor's value. */
export function getSubmitValue({publishEditor}: PublishPage) {
  const {title = '', content = '', wordCount = 0, cover} = publishEditor?.publishValue ?? {};
  const picture = withAddresses(cover?.url || cover?.localPath || '');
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

/** Tells what is missing. */
export function validateSubmitValues(page: PublishPage): boolean {
  const text = faultOf(page);
  if (text) showToast({text});
  return !text;
}
