import {Categories} from '@/app/constants/AppConfigTables';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import {contributionText} from '../../Publish/contributions';

export const writeNotice = (id: string, name = '') =>
  open('PUBLISH_ARTICLE', {
    category: Categories.NOTICE,
    tags: ['通知'],
    ctrbTags: [contributionText({kind: CLASS_SITE, id, isPublic: true, name})],
  });
