import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {hideKeyboard} from '@/app/components/form/hideKeyboard';
import {InputField} from '@/app/components/form/InputField';
import {removeSpace} from '@/app/components/form/inputText';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {outcome} from '@/packages/common/outcome';

const LONGEST = 100;

/** Writes a short notice for a class. */
export default function GroupBoticePublishView(props: SceneProps['CLASS_PUBLISH_NOTICE']) {
  const {groupId, site, activeUserId, addGroupNotice, fetchGroupNotice} = props;
  const {id: sceneId} = useScene();
  const [count, setCount] = useState(0);
  const {field, submit, submitting} = useForm<{news: string}>('GroupEditDescForms', {
    async onSubmit({news = ''}) {
      if (!news) return showToast({text: '请填写班级公告'});
      if (news.length > LONGEST) return showToast({text: '班级公告字数请在100字以内'});
      hideKeyboard();
      const added = await outcome(addGroupNotice, {platform: osName, groupId, content: news, creator: activeUserId});
      if (!added.ok || !added.value) return showToast({text: '网络错误'});
      // the notice stands, whether or not the list can be had
      await outcome(fetchGroupNotice, {groupId: site.id ?? groupId});
      showToast({text: '添加成功', type: 'success'});
      return popIfShowing(sceneId);
    },
  });
  return (
    <View style={styles.page}>
      <FormScrollView contentContainerStyle={styles.content}>
        <View style={styles.box}>
          <InputField
            {...field('news', removeSpace)}
            autoFocus
            multiline
            editCallback={text => setCount(text.length)}
            containerStyle={styles.field}
          />
          <Text style={styles.count}>{count}</Text>
        </View>
      </FormScrollView>
      <NavBar title="发布公告" showLeftImage showRightText rightText="提交" rightClickEvent={submit} />
      {submitting && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT + 12},
  box: {paddingBottom: 10, backgroundColor: Colors.white},
  field: {height: 146, borderWidth: 0, backgroundColor: Colors.white},
  count: {paddingRight: 15, textAlign: 'right', fontSize: Sizes.font12, color: Colors.text96},
});
