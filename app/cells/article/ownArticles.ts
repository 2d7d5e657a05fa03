import {showDialog} from '@/app/components/overlays/DialogManager';
import {open} from '@/app/router';
import type {Plain} from '@/packages/common/plain';
import type {FeedFields} from '@/packages/content/model/records/feed/Feed';
import {MenuPublicPublish} from './ArticleMenuItems';

type Published = Partial<Pick<Plain<FeedFields>, 'id' | 'tags' | 'ctrbTags'>>;

/** There the author chooses where the article goes, and with that it becomes public. */
export const openPublicPublish = ({id, tags, ctrbTags}: Published, callbacks: object = {}) =>
  open('SUBMISSION_MANAGER', {source: MenuPublicPublish.type, feedId: id, tags, ctrbTags, ...callbacks});

export const askToPublish = (feed: Published) =>
  showDialog({
    headerText: '公开发布',
    bodyText: '文章公开发布后不可再转为私密，是否继续？',
    onConfirm: () => openPublicPublish(feed),
  });

/** Said before an article goes on which others wrote, or which they took in. */
export const KEEPS_TRACES = '该文已被投稿或已有点评评论，为保证平台体验和保护其他用户的内容，该操作仅删除文章正文内容';

export const askToDestroy = (onConfirm: () => void) =>
  showDialog({
    headerText: '小提示',
    bodyText: '彻底删除会删除正文内容及\n文章下方的点评和评论\n且无法找回',
    confirmText: '确认删除',
    onConfirm,
  });
