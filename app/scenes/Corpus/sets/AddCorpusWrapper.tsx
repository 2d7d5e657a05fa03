import type {SceneProps} from '@/app/router/sceneTable';
import {setHideCreateCorpusGuide} from '@/app/services/guide/guideActions';
import {isCreateCorpusShowed} from '@/app/services/guide/guideSelectors';
import {CorpusContainer} from '@/packages/content/containers/CorpusContainer';
import {AddCorpusView} from './AddCorpusView';

const injectedProps = {isCreateCorpusShowed};
const injectedActions = {setHideCreateCorpusGuide};

export default function AddCorpusWrapper(props: SceneProps['ADD_CORPUS_VIEW']) {
  return (
    <CorpusContainer
      {...props}
      component={AddCorpusView}
      injectedProps={injectedProps}
      injectedActions={injectedActions}
    />
  );
}
