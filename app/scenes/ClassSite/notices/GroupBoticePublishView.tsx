import {collapseSpaces} from '@/app/components/form/inputText';
import {useForm} from '@/app/components/form/useForm';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {outcome} from '@/packages/common/outcome';
import {CountedField} from '../../Group/settings/CountedField';
import {GroupFormLayout} from '../../Group/settings/GroupFormLayout';

/** Writes a short notice for a class. */
export default function GroupBoticePublishView(props: SceneProps['CLASS_PUBLISH_NOTICE']) {
  const {groupId, site, activeUserId, addGroupNotice, fetchGroupNotice} = props;
  const {id: sceneId} = useScene();
  const form = useForm<{news: string}>('GroupEditDescForms', {
    async onSubmit({news = ''}) {
      if (!news) return showToast({text: '请填写班级公告'});
      if (news.length > MAX_LENGTHS.groupNotice)
        return showToast({text: `班级公告字数请在${MAX_LENGTHS.groupNotice}字以内`});
      hideKeyboard();
      const added = await outcome(addGroupNotice, {platform: osName, groupId, content: news, creator: activeUserId});
      if (!added.ok || !added.value) return showToast({text: '网络错误'});
      // the notice is saved even if reloading the list fails
      await outcome(fetchGroupNotice, {groupId: site.id ?? groupId});
      showToast({text: '添加成功', type: 'success'});
      return popIfShowing(sceneId);
    },
  });
  useBackToClose(form.submitting);
  return (
    <GroupFormLayout title="发布公告" form={form}>
      <CountedField multiline {...form.field('news', collapseSpaces)} />
    </GroupFormLayout>
  );
}
