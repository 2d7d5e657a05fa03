import {useState} from 'react';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageContentProps} from '@/app/components/lists/pageConfig';
import type {CorpusFeedsGiven} from '@/packages/content/containers/CorpusFeedsContainer';
import type {CorpusArticles} from './corpusKinds';

const NO_ROWS: CorpusArticles['datas'] = [];

/**
 * The articles of another choice. What is held came in the order of the one before, and may lack those that stand first
 * now.
 */
export function ChosenArticles({datas, fetchDatas, ...props}: PageContentProps<CorpusArticles>) {
  const [isAnswered, setAnswered] = useState(false);
  const fetchAnswer: CorpusFeedsGiven['fetchDatas'] = async params => {
    const answer = await fetchDatas(params);
    if (answer) setAnswered(true);
    return answer;
  };
  return <PageContent<CorpusArticles> {...props} datas={isAnswered ? datas : NO_ROWS} fetchDatas={fetchAnswer} />;
}
