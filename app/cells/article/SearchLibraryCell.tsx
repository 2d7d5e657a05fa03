import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {HighlightedText} from '@/app/components/HighlightedText';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {DateInput} from '@/app/services/times';
import {authorName} from '../parts/AuthorLink';
import type {ArticleCellProps} from './ArticleFrame';
import StandardArticleCell, {type StandardArticleProps} from './StandardArticleCell';

declare module '@/app/components/lists/cell' {
  interface PassedProps {
    /** The search text, with a backslash before each character that has a meaning in regular expressions. */
    searchKey?: string;
  }
}

interface Row extends ArticleCellProps {
  pubTime?: DateInput;
}

const typed = (key = '') => key.replace(/\\([\\*$.+?^()[\]])/g, '$1');

/** A `StandardArticleCell` whose texts are spread over at least the height of the cover. */
export const SearchLibraryArticleView = ({feedContentStyle, ...article}: StandardArticleProps) => (
  <StandardArticleCell {...article} feedContentStyle={[styles.content, feedContentStyle]} />
);

const badge = {style: {minHeight: 17}, fontStyle: {fontSize: Sizes.font12, lineHeight: 17}};

const SearchLibraryCell = memo(({feed, creator, pubTime, activeUserId, passedProps}: Row) => {
  if (!feed?.id) return null;
  const {id: feedId} = feed;
  const searchKey = typed(passedProps?.searchKey);
  const openArticle = () =>
    open('FEED_DETAIL', {feedType: 'article', feedId, from: calcuStatFromParam('feed', passedProps?.from)});
  return (
    <View style={styles.row}>
      <SearchLibraryArticleView
        hideAuthorInfo
        feedId={feedId}
        creatorId={creator?.id}
        activeUserId={activeUserId}
        pubTime={pubTime}
        articleTitleConfig={badge}
        feedContentStyle={styles.spread}
        renderCustomTitle={title => (
          <HighlightedText searchKey={searchKey} text={title} numberOfLines={1} style={styles.title} />
        )}
        renderCustomContent={() => (
          <HighlightedText
            label="文/ "
            searchKey={searchKey}
            text={authorName(creator, feed.anonymousFlag)}
            numberOfLines={1}
            style={styles.author}
          />
        )}
        onPress={openArticle}
      />
      {passedProps?.isLastRow ? <Divider /> : <RightDivider />}
    </View>
  );
});
export default SearchLibraryCell;

const styles = StyleSheet.create({
  row: {backgroundColor: Colors.white},
  content: {minHeight: 56, justifyContent: 'space-around'},
  spread: {justifyContent: 'space-between'},
  title: {flexShrink: 1, fontSize: Sizes.font16, fontWeight: 'bold'},
  author: {fontSize: Sizes.font12, color: Colors.text75},
});
