import {memo, type ReactNode} from 'react';
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Divider, RightDivider} from '@/app/components/Divider';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import type {DateInput} from '@/app/services/times';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import {feedById} from '@/packages/content/model/feed/lookups';
import {userInfoOf} from '@/packages/content/model/feed/views';
import {activeUserId} from '@/packages/user/selectors/session';
import {type Author, CompactAuthor} from '../parts/AuthorView';
import {articleCounts, BottomStatusView} from '../parts/BottomStatusView';
import {FeedTagView, type FeedTagViewProps} from '../parts/FeedTagView';
import {TitleView} from '../parts/TitleView';
import type {ArticleCellProps} from './ArticleFrame';
import {DeletedMark} from './DeletedMark';

export interface StandardArticleProps extends ArticleCellProps {
  /** If only `feedId` and `creatorId` are given, the article and its author are read from the store. */
  creatorId?: string;
  pubTime?: DateInput;
  /** Where the user comes from when he opens the author's profile. */
  from?: Attribution;
  /** Ignored in a list, where a press opens the article. */
  onPress?: () => void;
  onLongPress?: () => void;
  articleTitleConfig?: Omit<FeedTagViewProps, 'feed'>;
  renderCustomTitle?: (title: string) => ReactNode;
  renderCustomContent?: () => ReactNode;
  hideAuthorInfo?: boolean;
  /** The style of the title and everything below it. Replaces the margins of the title. */
  feedContentStyle?: StyleProp<ViewStyle>;
}

const article = {
  props: (state, {feed, feedId, creator, creatorId}) => ({
    feed: feed ?? plain<NonNullable<ArticleCellProps['feed']>>(feedById(state, feedId)),
    creator: creator ?? (userInfoOf(state, creatorId) as Author),
    activeUserId: activeUserId(state),
  }),
} satisfies ContainerSpec<StandardArticleProps>;

type Given = ProvidedProps<typeof article>;
interface StandardArticleViewProps extends Omit<StandardArticleProps, keyof Given>, Given {}

const COVER = 56;

/** An article in a compact row with a small cover. */
function StandardArticle(props: StandardArticleViewProps) {
  const {feed, creator, activeUserId, pubTime, from, onPress, onLongPress, passedProps} = props;
  const {cover, active, category} = feed;
  const isInList = Boolean(passedProps && props.operations);
  const openArticle = () =>
    open('FEED_DETAIL', {
      feedType: 'article',
      feedId: feed.id ?? '',
      from: calcuStatFromParam('feed', passedProps?.from),
    });
  const title = feed.title?.trim() ?? '';
  const usedWidth = (cover ? 96 : 30) + (active === 1 ? 0 : 45) + (category && category !== 'originalFeed' ? 44 : 0);
  const row = (
    <TouchRow
      changeUnderlayColor
      underlayColor={Colors.bgColorF5}
      analPayload={props.config?.analPayload}
      onPress={isInList ? openArticle : onPress}
      onLongPress={onLongPress}
      ignoresLongPress
      style={styles.row}
    >
      <View style={[styles.texts, Boolean(cover) && styles.besideCover]}>
        {!props.hideAuthorInfo && (
          <CompactAuthor
            creator={creator}
            anonymousFlag={feed.anonymousFlag}
            activeUserId={activeUserId}
            pubTime={pubTime || feed.pubTime}
            from={calcuStatFromParam('user', from)}
          />
        )}
        <RowBody style={props.feedContentStyle}>
          <View style={[styles.titleLine, !props.feedContentStyle && styles.apart]}>
            <View style={[styles.title, {maxWidth: PAGE_WIDTH - usedWidth}]}>
              <FeedTagView feed={feed} {...props.articleTitleConfig} />
              {props.renderCustomTitle?.(title) ?? <TitleView title={title} lineNumber={1} />}
            </View>
            <DeletedMark active={active} />
          </View>
          {props.renderCustomContent?.()}
          <BottomStatusView {...articleCounts(feed)} />
        </RowBody>
      </View>
      {Boolean(cover) && <CacheImage uri={smallImage(cover, COVER, COVER)} style={styles.cover} />}
    </TouchRow>
  );
  if (!isInList) return row;
  return (
    <View style={styles.block}>
      {row}
      {passedProps?.isLastRow ? <Divider /> : <RightDivider />}
    </View>
  );
}

/** Used as the row of a list, and inside other cells, which then handle presses and show the divider. */
const StandardArticleCell = memo((own: StandardArticleProps) => (
  <Container spec={article} component={StandardArticle} {...own} />
));
export default StandardArticleCell;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15, paddingVertical: 14},
  texts: {flex: 1},
  besideCover: {paddingRight: 30},
  titleLine: {flexDirection: 'row', alignItems: 'center'},
  apart: {marginTop: 10, marginBottom: 6},
  title: {flexShrink: 1, flexDirection: 'row', alignItems: 'center'},
  cover: {width: COVER, height: COVER, borderRadius: 4, backgroundColor: Colors.bgF2},
});
