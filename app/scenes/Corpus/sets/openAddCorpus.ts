import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';

export const openAddCorpus = (groupId: string) =>
  open('ADD_CORPUS_VIEW', {
    groupId,
    navBarConfig: {
      title: '创建命题作业集',
      rightText: '发布',
      showRightText: true,
      containerStyle: {backgroundColor: Colors.navBarColorGreen},
    },
    toast: {success: '命题添加成功', failed: '命题添加失败'},
    inputPayload: {title: '输入作文命题', content: '输入描述(100字以内)'},
  });
