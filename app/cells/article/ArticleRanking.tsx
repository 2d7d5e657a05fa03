import {memo} from 'react';
import {Image, StyleSheet, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {RightDivider} from '@/app/components/Divider';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {Categories} from '@/app/constants/AppConfigTables';
import {Colors} from '@/app/constants/Theme';
import {No1, No2, No3} from '@/app/img';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {AuthorLink} from '../parts/AuthorLink';
import {FeedTagView} from '../parts/FeedTagView';
import {TitleView} from '../parts/TitleView';
import {type GroupArticle, isRecommended} from './groupArticles';
import {openArticleWithPreview} from './openArticleWithPreview';
import StandardArticleCell from './StandardArticleCell';

declare module '@/app/components/lists/cell' {
  interface PassedProps {
    /** Shows a short row, without counts. */
    hiddenStatus?: boolean;
    /** Shows the rank of the first three rows as a picture. */
    showImageIndex?: boolean;
    showEssence?: boolean;
  }
}

const places = [No1, No2, No3];

function openArticle(cell: GroupArticle) {
  const {category, relatedActivityId} = cell.feed ?? {};
  if (category !== Categories.ACTIVITY || !relatedActivityId) return openArticleWithPreview(cell);
  open('ACTIVITY_PRACTICE_DETAILS', {groupId: relatedActivityId, groupType: 'activity'});
}

/** One article in a ranking. */
export const ArticleRanking = memo((cell: GroupArticle) => {
  const {feed = {}, creator, passedProps = {} as NonNullable<typeof cell.passedProps>} = cell;
  const isEssence = passedProps.showEssence && isRecommended(cell);
  const tags = {isSingle: false, hideFeedTypeTag: true, specialTagTypes: isEssence ? ['essence'] : []};
  const press = () => openArticle(cell);
  return (
    <View style={styles.block}>
      {passedProps.hiddenStatus ? (
        <TouchRow
          ignoresLongPress
          changeUnderlayColor
          underlayColor={Colors.bgColorF5}
          onPress={press}
          style={styles.row}
        >
          {passedProps.showImageIndex && (
            <View style={styles.place}>
              {Boolean(places[passedProps.index]) && <Image source={places[passedProps.index]} />}
            </View>
          )}
          <View style={styles.texts}>
            <RowBody style={styles.title}>
              <FeedTagView feed={feed} {...tags} />
              <TitleView title={feed.title ?? ''} lineNumber={1} />
            </RowBody>
            <AuthorLink creator={creator} anonymousFlag={feed.anonymousFlag} from={passedProps.from} />
          </View>
          {Boolean(feed.cover) && <CacheImage uri={smallImage(feed.cover, 66, 66)} style={styles.cover} />}
        </TouchRow>
      ) : (
        <StandardArticleCell feedId={feed.id} creatorId={creator?.id} onPress={press} articleTitleConfig={tags} />
      )}
      {!passedProps.isLastRow && <RightDivider />}
    </View>
  );
});
export default ArticleRanking;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {minHeight: 88, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15},
  place: {width: 45, alignItems: 'flex-start'},
  texts: {flex: 1, gap: 2},
  title: {flexDirection: 'row', alignItems: 'center'},
  cover: {width: 56, height: 56, marginLeft: 24, borderRadius: 4, backgroundColor: Colors.bgF2},
});
