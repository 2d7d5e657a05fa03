import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {checkSchoolBeforeWriting} from '@/app/components/overlays/askForSchool';
import {Categories} from '@/app/constants/AppConfigTables';
import {Colors} from '@/app/constants/Theme';
import {open, useScene} from '@/app/router';
import {lacksSchool} from '../../Group/operations/openEditorForGroup';
import {formatContribution} from '../../Publish/contributions';
import type {ActivityDetail, ActivityDetailProps} from './activityDetailProps';

/** Returns the handler for entering a contest: with an existing article or a new one. */
export function useContributing(page: ActivityDetailProps, {name = ''}: ActivityDetail) {
  const {isShowing} = useScene();
  const {groupId = '', activeUserId} = page;

  const choose = () =>
    open('GROUP_CONTRIBUTE_VIEW', {
      groupType: 'activity',
      ...page,
      title: '选择作品',
      showAlertType: 'activitySite',
    });

  const write = () =>
    open('PUBLISH_ARTICLE', {
      category: Categories.ORIGINAL,
      ctrbTags: [formatContribution({kind: 'activity', id: groupId, isPublic: true, name})],
      showAlertType: 'activitySite',
      groupId,
      isActivityPublish: true,
    });

  return () => {
    if (!activeUserId) return open('LOGIN_VIEW');
    // a double tap must not open the menu twice
    if (!isShowing()) return;
    openActionSheetWith([
      ['选择作品', choose, Colors.mainTextColor],
      ['发布文章', () => (lacksSchool(page) ? checkSchoolBeforeWriting(write) : write()), Colors.mainTextColor],
    ]);
  };
}
