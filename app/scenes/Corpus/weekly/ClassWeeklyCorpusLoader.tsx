import type {SceneProps} from '@/app/router/sceneTable';
import {ClassWeeklyCorpusView} from './ClassWeeklyCorpusView';
import {useMonths} from './useMonths';

export default function ClassWeeklyCorpusLoader(props: SceneProps['WEEKLY_CORPUS']) {
  const months = useMonths(props.groupId, props.site?.createdAt);
  return <ClassWeeklyCorpusView {...props} data={months} fetchData={months.loadMore} />;
}
