import {useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {BAR_HEIGHT, CommentInputBar} from '@/app/components/comment/CommentInputBar';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {ForwardEditAtGuide, markAtGuideSeen} from '@/app/components/mentions/AtGuide';
import {AtMentionInput, type AtMentionInputHandle} from '@/app/components/mentions/AtMentionInput';
import {NavBar} from '@/app/components/NavBar';
import {useKeyboardHeight} from '@/app/components/overlays/keyboard';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {open} from '@/app/router';
import {FeedRepostContainer, type FeedRepostGiven} from '@/packages/content/containers/FeedRepostContainer';
import {ForwardedArticle} from './ForwardedArticle';
import {RepostRecordList, type RepostRecordListHandle} from './RepostRecordList';
import type {ForwardProps} from './scenes';
import {useReposting} from './useReposting';

const ForwardEditScene = (props: ForwardProps) => (
  <FeedRepostContainer {...props} feedId={props.feed.id ?? ''} component={ForwardEditView} />
);
export default ForwardEditScene;

/** Forwards an article into the reader's timeline, with a few words to those who follow him. */
function ForwardEditView(props: ForwardProps & FeedRepostGiven) {
  const {feed, feedCreator} = props;
  const input = useRef<AtMentionInputHandle>(null);
  const records = useRef<RepostRecordListHandle>(null);
  const keyboardHeight = useKeyboardHeight();
  const guide = useFirstFocus(input);
  const {isSending, send, setSync} = useReposting(props, input);

  function chooseAt() {
    const field = input.current;
    if (!field) return;
    markAtGuideSeen('forwardEdit');
    field.textInput?.blur();
    field.isChooseAt = true;
    open('CHOOSE_AT_VIEW', {
      idList: field.atUserActiveList.map(({id}) => id),
      chooseAtCallback: field.handleChooseAtCallback,
    });
  }

  const foot = keyboardHeight || PAGE_PADDING_BOTTOM;
  return (
    <View style={styles.page}>
      <RefreshScrollView
        refreshDatas={() => records.current?.refresh()}
        onEndReached={() => records.current?.loadMore()}
        keyboardShouldPersistTaps="handled"
      >
        <View style={styles.field}>
          <AtMentionInput ref={input} onFocus={guide.arm} inputStyle={styles.input} />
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
        handleChooseAt={chooseAt}
        handleSubmit={send}
        selectCallback={setSync}
      />
      <ForwardEditAtGuide isShow={guide.isArmed} bottom={BAR_HEIGHT + 6 + foot} />
      <NavBar title="转发作品" showLeftImage />
      {isSending && <LoadingOverlay />}
    </View>
  );
}

const FOCUS_AFTER = 500;
const ARMED_AFTER = 300;

/** Gives the field the focus once the page has come in; a moment later the hint may show. */
function useFirstFocus(input: {readonly current: AtMentionInputHandle | null}) {
  const [isArmed, setArmed] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    const focus = setTimeout(() => input.current?.textInput?.focus(), FOCUS_AFTER);
    return () => {
      clearTimeout(focus);
      clearTimeout(timer.current);
    };
  }, [input]);
  const arm = () => {
    timer.current ??= setTimeout(() => setArmed(true), ARMED_AFTER);
  };
  return {isArmed, arm};
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  field: {paddingVertical: 12, backgroundColor: Colors.white},
  input: {
    height: 110,
    paddingHorizontal: 15,
    fontSize: Sizes.font15,
    lineHeight: 22,
    // the browser would draw a frame
    ...(isBrowser ? ({outlineStyle: 'none'} as object) : {}),
  },
  gap: {height: 12},
});
