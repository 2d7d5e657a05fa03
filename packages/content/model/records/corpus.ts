import {List, Map, Record} from 'immutable';
import type {RawCorpus} from '@/packages/common/contract/groupShapes';
import {fieldsFrom, type PartialResponse, props, toPlainFields} from '@/packages/common/fields';
import {array, count, id, number, object, text, textOrEmpty, time} from '@/packages/common/schemas';

export const CorpusRecordProps = props({
  id,
  name: text,
  type: text,
  inbox: text,
  /** The id of the group that owns the corpus. */
  parent: id,
  desc: text,
  active: number,
  articleCnt: count,
  contributors: array(object<RawCorpus['contributors'][number]>({userId: textOrEmpty})),
  contributorCnt: count,
  coverImage: text,
  createdAt: time,
  updatedAt: time,
});

export type CorpusFields = typeof CorpusRecordProps;

type Answer = PartialResponse<RawCorpus>;

/** A set of homework in a class. */
export class Corpus extends Record(CorpusRecordProps, 'CorpusRecord') {
  static parseAsPureObject(corpus?: Answer): Partial<CorpusFields> {
    const fields = fieldsFrom(corpus, CorpusRecordProps, {objectId: 'id'});
    if (!('contributors' in toPlainFields(corpus))) return fields;
    const {contributors = []} = fields;
    return {...fields, contributors, contributorCnt: contributors.length};
  }

  static parseAsImmutable(corpus?: Answer): Corpus {
    return new Corpus(Corpus.parseAsPureObject(corpus));
  }
}

export const CorpusRecord = Corpus;

/** The ids of the corpora of a class. */
export class CorpusList extends Record({totalCnt: 0, dataList: List<string>()}, 'CorpusList') {}

export const CorpusStateRecordProps = {
  corpusById: Map<string, Corpus>(),
  corpusListByParent: Map<string, CorpusList>(),
};

export class CorpusState extends Record(CorpusStateRecordProps, 'CorpusStateRecord') {}

export const CorpusStateRecord = CorpusState;
