import {Record} from 'immutable';
import type {RawArticle} from '@/packages/common/contract/feedShapes';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {id, number, text, texts, time, withDefault} from '@/packages/common/schemas';
import {separateName} from '../../feed/textNames';
import {backendObjectFields, mentions} from './fields';

/** One version of the text of a feed or review. */
export const ArticleProps = props({
  id,
  /** Identifies the text on all devices, see `textNames.ts`. */
  name: text,
  /** HTML. */
  content: text,
  abstract: text,
  title: text,
  wordCount: number,
  /** "draft" for a text made on this device. */
  status: text,
  cover: text,
  creatorId: id,
  createdAt: time,
  updatedAt: time,
  /** 0 marks a version that records a deletion. */
  active: withDefault(number, 1),
  tags: texts,
  atUsers: mentions,
});

export type ArticleFields = typeof ArticleProps;

export class Article extends Record(ArticleProps, 'ArticleRecord') {
  static fromCloudFuncResult(answer: PartialResponse<RawArticle>): Article {
    const article = recordFrom(Article, answer, ArticleProps, {objectId: 'id', creator: 'creatorId'});
    return article.merge(separateName(article.content));
  }

  static fromLeancloudObject(object: any): Article {
    return Article.fromCloudFuncResult(backendObjectFields(object));
  }
}

export const ArticleRecord = Article;
