import {useState} from 'react';
import type {RootState} from '@/packages/common/state';
import {PublishContainer} from '@/packages/content/containers/PublishContainer';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {activeUserId} from '@/packages/user/selectors/session';
import {PublishArticleView} from './PublishArticleView';
import {publishActions} from './page/publishActions';
import type {PublishArticleProps} from './page/publishPage';

const injectedProps = {
  draftEnable: (state: RootState) => getUserFeedDrafts(state, activeUserId(state) ?? '').length > 0,
};

const newKey = () => String(Math.random());

/** Another draft gets a page of its own. */
export default function PublishArticleContainer(props: PublishArticleProps) {
  const [{publishFormKey, ...chosen}, setChosen] = useState<PublishArticleProps & {publishFormKey: string}>(() => ({
    publishFormKey: newKey(),
  }));
  const [onSwitchDraft] = useState(
    () => (draft: PublishArticleProps) => setChosen({...draft, publishFormKey: newKey()}),
  );
  return (
    <PublishContainer
      key={publishFormKey}
      {...props}
      {...chosen}
      onSwitchDraft={onSwitchDraft}
      component={PublishArticleView}
      injectedProps={injectedProps}
      injectedActions={publishActions}
    />
  );
}
