import type {ReactNode} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import type {CellProps} from '@/app/components/lists/cell';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {CorpusFields} from '@/packages/content/model/records/corpus';

/** A set of homework, with the fields that its row shows. */
export type CorpusFieldsOfRow = Partial<
  Pick<CorpusFields, 'id' | 'name' | 'articleCnt' | 'contributors' | 'inbox'> & CellProps
>;

export function CorpusRow({corpus, gap, right}: {corpus: CorpusFieldsOfRow; gap: number; right: ReactNode}) {
  const {id: corpusId, name = '', articleCnt = 0, contributors = [], passedProps} = corpus;
  const openCorpus = () =>
    open('CORPUS_DETAIL_VIEW', {
      corpusId,
      groupId: passedProps?.group?.id,
      corpusType: 'corpusTopic',
      from: calcuStatFromParam('feed', passedProps?.from),
    });
  return (
    <TouchRow changeOpacity onPress={openCorpus} buttonStyle={[styles.card, {marginTop: gap}]} style={styles.row}>
      <RowBody style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>{`#${name}`}</Text>
        <Text style={styles.counts}>{`文章数 ${Math.max(0, articleCnt)} · 发文人数 ${contributors.length}`}</Text>
      </RowBody>
      <View>{right}</View>
    </TouchRow>
  );
}

const styles = StyleSheet.create({
  card: {width: PAGE_WIDTH - 30, alignSelf: 'center', borderRadius: 4, backgroundColor: Colors.white},
  row: {minHeight: 66, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15, paddingVertical: 10},
  texts: {flex: 1, gap: 4},
  name: {fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold', color: Colors.mainTextColor},
  counts: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
