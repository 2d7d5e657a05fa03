import {useState} from 'react';
import {OperTypes} from '@/app/constants/AppConfigTables';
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

/**
 * When the user opens another draft, a new `formKey` remounts the editor. If the page was opened to write a new text
 * for an activity (`groupId`, `showAlertType`), that draft is written for the activity, too.
 */
export default function PublishArticleContainer(props: PublishArticleProps) {
  const [{shown, formKey}, setShown] = useState({shown: props, formKey: 0});
  const {isDraft, operType, groupId, showAlertType} = props;
  const activityProps = isDraft || operType === OperTypes.UPDATE ? {} : {groupId, showAlertType};
  const [onSwitchDraft] = useState(
    () => (draft: PublishArticleProps) =>
      setShown(before => ({shown: {...activityProps, ...draft}, formKey: before.formKey + 1})),
  );
  return (
    <PublishContainer
      key={formKey}
      {...shown}
      onSwitchDraft={onSwitchDraft}
      component={PublishArticleView}
      injectedProps={injectedProps}
      injectedActions={publishActions}
    />
  );
}
