import {useState} from 'react';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageContentProps} from '@/app/components/lists/pageConfig';
import type {CorpusFeedsProvidedProps} from '@/packages/content/containers/CorpusFeedsContainer';
import type {CorpusArticlesProps} from './corpusKinds';

const NO_ROWS: CorpusArticlesProps['datas'] = [];

/** Hides the rows of the previous filter or order until the response for the new one arrives. */
export function FilteredArticles({datas, fetchDatas, ...props}: PageContentProps<CorpusArticlesProps>) {
  const [isAnswered, setAnswered] = useState(false);
  const fetchAnswer: CorpusFeedsProvidedProps['fetchDatas'] = async params => {
    const answer = await fetchDatas(params);
    if (answer) setAnswered(true);
    return answer;
  };
  return <PageContent<CorpusArticlesProps> {...props} datas={isAnswered ? datas : NO_ROWS} fetchDatas={fetchAnswer} />;
}
