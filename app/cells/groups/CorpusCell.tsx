import {memo} from 'react';
import {Image} from 'react-native';
import {ArrowRightGrey} from '@/app/img';
import {type CorpusFieldsOfRow, CorpusRow} from './CorpusRow';

/** A set of homework of a class. */
const CorpusCell = memo((corpus: CorpusFieldsOfRow) => (
  <CorpusRow corpus={corpus} gap={12} right={<Image source={ArrowRightGrey} />} />
));
export default CorpusCell;
