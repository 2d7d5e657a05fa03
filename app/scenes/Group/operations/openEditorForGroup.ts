import {checkSchoolBeforeWriting} from '@/app/components/overlays/askForSchool';
import {Categories} from '@/app/constants/AppConfigTables';
import {CLASS_SITE, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import {formatContribution} from '../../Publish/contributions';
import type {GroupPageProps} from '../groupPage';

type Writer = Pick<GroupPageProps, 'activeUserInfo' | 'activeUserDetail'>;

/** Whether a student or teacher hasn't entered a school yet. */
export const lacksSchool = ({activeUserInfo, activeUserDetail}: Writer) =>
  ['normal', 'teacher'].includes(activeUserInfo?.type ?? '') && !activeUserDetail?.school;

/** Opens the editor for a new article, which will be contributed to the group when it is published. */
export function openEditorForGroup(writer: Writer, group: {kind: string; id: string; name: string}) {
  if (![PLATE, SPECIAL_COLUMN, CLASS_SITE].includes(group.kind)) return;
  const write = () => {
    if (group.kind === CLASS_SITE) collectStatDatas({event: '班级-点击发布文章'});
    open('PUBLISH_ARTICLE', {
      ctrbTags: [formatContribution({...group, isPublic: true})],
      category: Categories.ORIGINAL,
    });
  };
  return lacksSchool(writer) ? checkSchoolBeforeWriting(write) : write();
}
