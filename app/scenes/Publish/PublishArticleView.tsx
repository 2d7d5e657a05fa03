import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {RichTextInput} from '@/app/components/Input/RichTextInput/RichTextInput';
import {openActionSheet} from '@/app/components/menus/actionSheet';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {PublishNavBar} from './PublishNavBar';
import type {PublishPageProps} from './page/publishPage';
import {usePublishPage} from './page/usePublishPage';

export function PublishArticleView(props: PublishPageProps) {
  const {state, operations, refCallback} = usePublishPage(props);
  // computed once, because the editor only reads it when it loads
  const [initialValue] = useState(() => ({
    cover: props.defaultCover ?? {},
    title: props.defaultTitle ?? '',
    content: props.defaultContent ?? '',
    wordCount: props.defaultWordCount ?? 0,
  }));
  const showMenu = () =>
    openActionSheet(['预览文章', '草稿管理', '取消'], [operations.handlePreview, operations.enterToDraftListPage]);
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      {!state.isConnected && <Text style={styles.offline}>[已离线] 内容将保存到本地</Text>}
      <View style={styles.editor}>
        <RichTextInput
          initialValue={initialValue}
          editCallback={operations.onInputEditing}
          pickCallback={operations.setAwaitedPicture}
          refCallback={refCallback}
        />
      </View>
      <PublishNavBar
        category={state.category}
        title={operations.getDraftStatusText()}
        draftEnable={props.draftEnable}
        handleBack={operations.handleClickBack}
        handleShowAction={showMenu}
        handleOpenDraft={operations.enterToDraftListPage}
        handlePublish={operations.handleClickPublish}
      />
      {state.isSubmitting && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  spacer: {height: NAV_BAR_HEIGHT},
  offline: {
    paddingVertical: 8,
    fontSize: Sizes.font12,
    textAlign: 'center',
    color: Colors.text75,
    backgroundColor: Colors.bgF2,
  },
  editor: {flex: 1},
});
