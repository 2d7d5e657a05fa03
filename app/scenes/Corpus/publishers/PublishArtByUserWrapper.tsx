import type {SceneProps} from '@/app/router';
import {CorpusUsersContainer} from '@/packages/content/containers/CorpusUsersContainer';
import {PublishArtByUserView} from './PublishArtByUserView';

/** Lists who has written for a week or homework set, and who hasn't. */
export default function PublishArtByUserWrapper({corpusType, ...props}: SceneProps['PUBLISH_ART_BY_USER']) {
  const type = corpusType === 'weeklyCorpus' ? 'weekly' : 'topic';
  return <CorpusUsersContainer component={PublishArtByUserView} {...props} corpusType={type} />;
}
