import {useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {BAR_HEIGHT, CommentInputBar} from '@/app/components/comment/CommentInputBar';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {ForwardEditAtGuide} from '@/app/components/mentions/AtGuide';
import {AtMentionInput, type AtMentionInputHandle} from '@/app/components/mentions/AtMentionInput';
import {openAtPicker} from '@/app/components/mentions/openAtPicker';
import {useFocusOnOpen} from '@/app/components/mentions/useFocusOnOpen';
import {NavBar} from '@/app/components/NavBar';
import {bottomInset, useKeyboardHeight} from '@/app/components/overlays/keyboard';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {FeedRepostContainer, type FeedRepostProvidedProps} from '@/packages/content/containers/FeedRepostContainer';
import {ForwardedArticle} from './ForwardedArticle';
import {RepostRecordList, type RepostRecordListHandle} from './RepostRecordList';
import type {ForwardProps} from './scenes';
import {useReposting} from './useReposting';

const ForwardEditScene = (props: ForwardProps) => (
  <FeedRepostContainer {...props} feedId={props.feed.id ?? ''} component={ForwardEditView} />
);
export default ForwardEditScene;

/** Forwards an article to the user's timeline, with a message to his followers. */
function ForwardEditView(props: ForwardProps & FeedRepostProvidedProps) {
  const {feed, feedCreator} = props;
  const input = useRef<AtMentionInputHandle>(null);
  const records = useRef<RepostRecordListHandle>(null);
  const keyboardHeight = useKeyboardHeight();
  const guide = useFocusOnOpen(input);
  const {isSending, send, setSync} = useReposting(props, input);
  useBackToClose(isSending);

  const foot = bottomInset(keyboardHeight);
  return (
    <View style={styles.page}>
      <RefreshScrollView
        refreshDatas={() => records.current?.refresh()}
        onEndReached={() => records.current?.loadMore()}
        keyboardShouldPersistTaps="handled"
      >
        <View style={styles.field}>
          <AtMentionInput ref={input} onFocus={guide.allowGuide} inputStyle={styles.input} />
        </View>
        <ForwardedArticle feed={feed} feedCreator={feedCreator} />
        <View style={styles.gap} />
        <RepostRecordList ref={records} feedId={feed.id ?? ''} repostCount={feed.repostCount} />
        <View style={{height: BAR_HEIGHT + foot}} />
      </RefreshScrollView>
      <CommentInputBar
        isFloating
        showDivider
        showRepost
        keyboardHeight={keyboardHeight}
        handleChooseAt={() => openAtPicker(input.current, 'forwardEdit')}
        handleSubmit={send}
        selectCallback={setSync}
      />
      <ForwardEditAtGuide isShow={guide.canShowGuide} bottom={BAR_HEIGHT + 6 + foot} />
      <NavBar title="转发作品" showLeftImage />
      {isSending && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  field: {paddingVertical: 12, backgroundColor: Colors.white},
  input: {
    height: 110,
    paddingHorizontal: 15,
    fontSize: Sizes.font15,
    lineHeight: 22,
  },
  gap: {height: 12},
});
