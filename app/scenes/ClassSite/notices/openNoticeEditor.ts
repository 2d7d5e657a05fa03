import {Categories} from '@/app/constants/AppConfigTables';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import {formatContribution} from '../../Publish/contributions';

export const openNoticeEditor = (id: string, name = '') =>
  open('PUBLISH_ARTICLE', {
    category: Categories.NOTICE,
    tags: ['通知'],
    ctrbTags: [formatContribution({kind: CLASS_SITE, id, isPublic: true, name})],
  });
