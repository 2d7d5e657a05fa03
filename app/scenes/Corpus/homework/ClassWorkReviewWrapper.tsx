import type {SceneProps} from '@/app/router/sceneTable';
import {setHideCorpusListGuide} from '@/app/services/guide/guideActions';
import {isCorpusListShowed} from '@/app/services/guide/guideSelectors';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {ClassWorkReviewView} from './ClassWorkReviewView';

const injectedProps = {isCorpusListShowed};
const injectedActions = {setHideCorpusListGuide};

export default function ClassWorkReviewWrapper(props: SceneProps['CLASS_WORK_REVIEW_VIEW']) {
  return (
    <GroupContainer
      {...props}
      component={ClassWorkReviewView}
      injectedProps={injectedProps}
      injectedActions={injectedActions}
    />
  );
}
