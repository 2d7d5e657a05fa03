import type {SceneProps} from '@/app/router';
import {CorpusUsersContainer} from '@/packages/content/containers/CorpusUsersContainer';
import {PublishArtByUserView} from './PublishArtByUserView';

/** Who wrote for a week of the class, or for a set, and who didn't. */
export default function PublishArtByUserWrapper({corpusType, ...props}: SceneProps['PUBLISH_ART_BY_USER']) {
  const type = corpusType === 'weeklyCorpus' ? 'weekly' : 'topic';
  return <CorpusUsersContainer component={PublishArtByUserView} {...props} corpusType={type} />;
}
