import {List, Map, Record} from 'immutable';

export const CorpusRecordProps = {
  id: undefined as string | undefined,
  name: undefined as string | undefined,
  type: undefined as string | undefined,
  inbox: undefined as string | undefined,
  /** The group that owns it. */
  parent: undefined as string | undefined,
  desc: undefined as string | undefined,
  active: undefined as number | undefined,
  articleCnt: 0,
  contributors: [] as any[],
  contributorCnt: 0,
  coverImage: undefined as string | undefined,
  createdAt: undefined as string | undefined,
  updatedAt: undefined as string | undefined,
};

export type CorpusFields = typeof CorpusRecordProps;

/** A named collection of articles inside a class site or column. */
export class Corpus extends Record(CorpusRecordProps, 'CorpusRecord') {
  static parseAsPureObject(corpus: any): Partial<CorpusFields> {
    const fields: {[key: string]: unknown} = {};
    const given = typeof corpus?.toJSON === 'function' ? corpus.toJSON() : (corpus ?? {});
    for (const [key, value] of Object.entries(given)) {
      if (key === 'id' || key === 'objectId') fields.id = value;
      else if (key === 'contributors') {
        const contributors = Array.isArray(value) ? value : [];
        fields.contributors = contributors;
        fields.contributorCnt = contributors.length;
      } else if (key in CorpusRecordProps) fields[key] = value;
    }
    return fields;
  }

  static parseAsImmutable(corpus: unknown): Corpus {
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
