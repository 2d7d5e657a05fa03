import {useState} from 'react';
import {ScrollView, StyleSheet, View} from 'react-native';
import {MenuPublicPublish} from '@/app/cells/article/ArticleMenuItems';
import type {PublishResult} from '@/app/components/Input/RichTextInput/publishEditor';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {hideGuide, showGuidance} from '@/app/components/overlays/DialogManager';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {SubCategories} from '@/app/constants/AppConfigTables';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {collectStatDatas} from '@/app/services/analytics';
import {PublishContainer, type PublishProvidedProps} from '@/packages/content/containers/PublishContainer';
import {useSubmit} from '../useSubmit';
import {fetchClassSiteTags} from './PublishTagService';
import {SelectedTagsBar} from './SelectedTagsBar';
import {TagSection} from './TagSection';
import {keyOfRow} from './tagTypes';
import {useHomeworkTags} from './useHomeworkTags';

type Props = SceneProps['HOMEWORK_SUBMISSION_MANAGER'] & Pick<PublishProvidedProps, 'activeUserId'>;

const report = (event: string) => collectStatDatas({event});

/** Offers to publish the homework to the community, on a card that stays while the article's page opens. */
const offerPublicPublish = ({feedId, tags, ctrbTags}: PublishResult) =>
  showGuidance({
    staysOnPageChange: true,
    imageType: 'PUBLISH_HOMEWORK',
    title: '交完作业啦',
    guidanceText: '作业还可以公开发布到社区哟',
    nextText: '去公开发布',
    sureBtn() {
      hideGuide();
      report('发文-点击去公开发布');
      open('SUBMISSION_MANAGER', {feedId, tags, ctrbTags, source: MenuPublicPublish.type});
    },
    cancelEvent: () => report('发文-点击不想公开发布'),
  });

/** Selects the classes and corpora that a text is handed in to as homework. */
function HomeworkSubmissionManagerView({tags = [], ctrbTags, subCategory, handlePublish, activeUserId}: Props) {
  const [openTagItem, setOpenTagItem] = useState('');
  const {selectTags, sections, setAnswer, toggleSelectTag, chosen} = useHomeworkTags(ctrbTags);
  const {isSubmitting, begin, end} = useSubmit();
  const {state, reload} = useFirstLoad(fetchClassSiteTags, {userId: activeUserId}, setAnswer);

  const submit = () => {
    if (!selectTags.length && subCategory === SubCategories.HOMEWORK) {
      return showToast({text: '请选择班级或命题作业集哦'});
    }
    if (!handlePublish || !begin()) return;
    handlePublish({
      tags,
      ctrbTags: chosen(),
      subCategory,
      privacy: true,
      callback: published => end() && published && offerPublicPublish(published),
    });
  };

  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <ScrollView contentContainerStyle={styles.content}>
        <SelectedTagsBar selectTags={selectTags} toggleSelectTag={toggleSelectTag} />
        {sections.map(section => (
          <TagSection
            key={section.type}
            data={section}
            showAllBtn
            maxLength={5}
            selectTags={selectTags}
            openTagItem={openTagItem}
            toggleSelectTag={toggleSelectTag}
            toggleOpenTag={(type, index, isOpen) => setOpenTagItem(isOpen ? keyOfRow(type, index) : '')}
          />
        ))}
        {sections[0] && !sections[0].data.length && <EmptyView desc="还没有加入班级哦" />}
        {state === 'failed' && <LoadFailedView reload={reload} />}
      </ScrollView>
      <NavBar title="投稿管理" showLeftImage showRightText rightText="完成" rightClickEvent={submit} />
      {(state === 'loading' || isSubmitting) && <LoadingOverlay />}
    </View>
  );
}

const HomeworkSubmissionManagerScene = (props: SceneProps['HOMEWORK_SUBMISSION_MANAGER']) => (
  <PublishContainer {...props} component={HomeworkSubmissionManagerView} />
);
export default HomeworkSubmissionManagerScene;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  spacer: {height: NAV_BAR_HEIGHT},
  content: {paddingBottom: PAGE_PADDING_BOTTOM + 20},
});
