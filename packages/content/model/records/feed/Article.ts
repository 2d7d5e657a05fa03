import {List, Record} from 'immutable';
import {getObjectId, hasObjectId, removeNullTags} from '@/packages/common/objectIds';
import {fieldsOf, storedFields} from './fields';
import type {AtUser} from './Review';

const absent = undefined as string | undefined;

/** One version of the text of a feed or review. */
export const ArticleProps = {
  id: absent,
  /** HTML. */
  content: absent,
  abstract: absent,
  title: absent,
  wordCount: undefined as number | undefined,
  /** "draft" for one made on this device. */
  status: absent,
  cover: absent,
  creatorId: absent,
  createdAt: absent,
  updatedAt: absent,
  /** 0 marks a version that records a deletion. */
  active: 1,
  tags: [] as string[],
  atUsers: List<AtUser>(),
};

export type ArticleFields = typeof ArticleProps;

export class Article extends Record(ArticleProps, 'ArticleRecord') {
  static fromCloudFuncResult(answer: any): Article {
    return new Article({...fieldsOf(answer, ArticleProps), ...parsed(answer), id: hasObjectId(answer)});
  }

  static fromLeancloudObject(object: any): Article {
    const fields = storedFields(object);
    return new Article({...fieldsOf(fields, ArticleProps), ...parsed(fields)});
  }
}

const parsed = (answer: any) => ({
  creatorId: getObjectId(answer?.creator) ?? answer?.creatorId,
  tags: removeNullTags(answer?.tags),
});

export const ArticleRecord = Article;
