import {CorpusContainer} from '@/packages/content/containers/CorpusContainer';
import type {CorpusDetailProps} from '../corpusProps';
import {CorpusDetailView} from './CorpusDetailView';

export default function CorpusDetailContainer(props: CorpusDetailProps) {
  if (props.corpusType !== 'corpusTopic') return <CorpusDetailView {...props} />;
  return <CorpusContainer component={CorpusDetailView} {...props} needGroupInfo />;
}
