import {writeWithSchool} from '@/app/components/overlays/askForSchool';
import {Categories} from '@/app/constants/AppConfigTables';
import {CLASS_SITE, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import {contributionText} from '../../Publish/contributions';
import type {GroupPageProps} from '../groupPage';

type Writer = Pick<GroupPageProps, 'activeUserInfo' | 'activeUserDetail'>;

/** Whether he belongs to a school, and hasn't said to which. */
export const lacksSchool = ({activeUserInfo, activeUserDetail}: Writer) =>
  ['normal', 'teacher'].includes(activeUserInfo?.type ?? '') && !activeUserDetail?.school;

/** Opens the editor; what is written goes into the group when it is published. */
export function writeInto(writer: Writer, group: {kind: string; id: string; name: string}) {
  if (![PLATE, SPECIAL_COLUMN, CLASS_SITE].includes(group.kind)) return;
  const write = () => {
    if (group.kind === CLASS_SITE) collectStatDatas({event: '班级-点击发布文章'});
    open('PUBLISH_ARTICLE', {ctrbTags: [contributionText({...group, isPublic: true})], category: Categories.ORIGINAL});
  };
  return lacksSchool(writer) ? writeWithSchool(write) : write();
}
