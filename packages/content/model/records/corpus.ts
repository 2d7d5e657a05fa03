import {List, Map, Record} from 'immutable';
import type {RawCorpus} from '@/packages/common/contract/groupShapes';
import {fieldsFrom, type Incoming, jsonOf, props} from '@/packages/common/fields';
import {array, count, id, number, object, text, time, words} from '@/packages/common/kinds';

export const CorpusRecordProps = props({
  id,
  name: text,
  type: text,
  inbox: text,
  /** The group that owns it. */
  parent: id,
  desc: text,
  active: number,
  articleCnt: count,
  contributors: array(object<RawCorpus['contributors'][number]>({userId: words})),
  contributorCnt: count,
  coverImage: text,
  createdAt: time,
  updatedAt: time,
});

export type CorpusFields = typeof CorpusRecordProps;

type Answer = Incoming<RawCorpus>;

/** A named collection of articles inside a class site or column. */
export class Corpus extends Record(CorpusRecordProps, 'CorpusRecord') {
  static parseAsPureObject(corpus?: Answer): Partial<CorpusFields> {
    const fields = fieldsFrom(corpus, CorpusRecordProps, {objectId: 'id'});
    if (!('contributors' in jsonOf(corpus))) return fields;
    const {contributors = []} = fields;
    return {...fields, contributors, contributorCnt: contributors.length};
  }

  static parseAsImmutable(corpus?: Answer): Corpus {
    return new Corpus(Corpus.parseAsPureObject(corpus));
  }
}

export const CorpusRecord = Corpus;

/** The corpora of a parent. */
export class CorpusList extends Record({totalCnt: 0, dataList: List<string>()}, 'CorpusList') {}

export const CorpusStateRecordProps = {
  corpusById: Map<string, Corpus>(),
  corpusListByParent: Map<string, CorpusList>(),
};

export class CorpusState extends Record(CorpusStateRecordProps, 'CorpusStateRecord') {}

export const CorpusStateRecord = CorpusState;
