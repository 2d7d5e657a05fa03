import {useState} from 'react';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageContentProps} from '@/app/components/lists/pageConfig';

const NO_ROWS: readonly unknown[] = [];

/**
 * The articles of another choice. What is held came in the order of the one before, and may lack those that stand first
 * now.
 */
export function ChosenArticles({datas, fetchDatas, ...props}: PageContentProps) {
  const [isAnswered, setAnswered] = useState(false);
  const fetchAnswer = async (params: object) => {
    const answer = await fetchDatas?.(params);
    if (answer) setAnswered(true);
    return answer;
  };
  return <PageContent {...props} datas={isAnswered ? datas : NO_ROWS} fetchDatas={fetchAnswer} />;
}
