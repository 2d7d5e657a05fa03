import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {runWithToast} from '@/app/cells/runWithToast';
import {Divider} from '@/app/components/Divider';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {NavBar} from '@/app/components/NavBar';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ANONYMOUS_NICK_NAME} from '@/app/constants/userTypes';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {timeText} from '@/app/services/times';
import {FeedContainer, type FeedProvidedProps} from '@/packages/content/containers/FeedContainer';

const FeedEditRecordScene = (props: SceneProps['FEED_EDIT_RECORD']) => (
  <FeedContainer {...props} component={FeedEditRecordView} />
);
export default FeedEditRecordScene;

interface FeedEditRecordViewProps extends FeedProvidedProps {
  feedId: string;
}

type Version = NonNullable<FeedProvidedProps['articles']>[number];

/** The versions of an article with their editors, the latest first. */
function FeedEditRecordView(props: FeedEditRecordViewProps) {
  const {feedId, articles: versions = [], anonymousFlag} = props;
  const {state, reload} = useFirstLoad(props.fetchFeedHisArticles, {platform: osName, feedId});
  // versions without an `article.id` aren't loaded yet: the article page loads only the current version
  const articles = versions.filter(({article}) => article.id);
  const isWhole = state === 'ready' || (articles.length > 0 && articles.length === versions.length);

  const mayView = props.haveViewArticleVersionPerm || props.isCreator;
  // covers the page until the response: a second choice could reach the backend first, and the first would replace it
  const restore = (articleId = '') =>
    withLoadingOverlay(
      runWithToast(props.recoverFeedVersion, {feedId, articleId}, {success: '恢复成功', failure: '恢复失败'}),
    );
  const askToRestore = (articleId?: string) =>
    openActionSheetWith([
      [
        '恢复至该版本',
        () =>
          showDialog({headerText: '恢复版本', bodyText: '确定要恢复到该版本？', onConfirm: () => restore(articleId)}),
      ],
    ]);
  return (
    <View style={styles.page}>
      {!isWhole && (state === 'loading' ? <LoadingView /> : <LoadFailedView reload={reload} />)}
      <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        {(isWhole ? articles : []).map((version, index) => {
          const isOldest = index === articles.length - 1;
          const {id: articleId, createdAt} = version.article;
          const isCurrent = version.isCurrVersion && props.active !== 2;
          return (
            <View key={articleId ?? index}>
              <TouchRow
                changeUnderlayColor
                onLongPress={props.haveRecoverArticleVersionPerm ? () => askToRestore(articleId) : undefined}
                style={styles.row}
              >
                <RowBody style={styles.texts}>
                  <Text style={styles.title}>{titleOf(version, isOldest, anonymousFlag)}</Text>
                  <Text style={styles.date}>{timeText(createdAt)}</Text>
                </RowBody>
                {isCurrent && <Text style={styles.current}>当前版本</Text>}
                {!isCurrent && mayView && articleId && (
                  <TouchButton changeOpacity hitSlop={8} onPress={() => open('FEED_PREVIEW', {feedId, articleId})}>
                    <Text style={styles.view}>查看版本</Text>
                  </TouchButton>
                )}
              </TouchRow>
              {!isOldest && <Divider style={styles.divider} />}
            </View>
          );
        })}
      </ScrollView>
      <NavBar title="编辑记录" showLeftImage />
    </View>
  );
}

function titleOf({article, creator, isAuthor}: Version, isOldest: boolean, isAnonymous?: boolean) {
  const name = isAuthor && isAnonymous ? ANONYMOUS_NICK_NAME : creator.nickname;
  const published = isAuthor && isOldest ? '发布' : '编辑';
  return `${name}${isAuthor ? '(作者)' : ''} ${article.active === 0 ? '删除' : published}了文章`;
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  row: {flexDirection: 'row', alignItems: 'center', gap: 15, minHeight: 66, paddingVertical: 12, paddingHorizontal: 15},
  texts: {flex: 1, gap: 5},
  title: {fontSize: Sizes.font15, lineHeight: 21, color: Colors.mainTextColor},
  date: {fontSize: Sizes.font12, color: Colors.text75},
  current: {fontSize: Sizes.font13, color: Colors.text96},
  view: {fontSize: Sizes.font13, lineHeight: 28, color: Colors.mainColor},
  divider: {marginLeft: 15},
});
