import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {RowBody} from '@/app/components/rows/TouchRow';
import type {AnalyticsPayload} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import {decodeEntities} from '@/app/services/HtmlTextUtils';
import {smallImage} from '@/app/services/imageAddresses';
import {AuthorLink} from '../parts/AuthorLink';
import {FeedTagView} from '../parts/FeedTagView';
import {TitleView} from '../parts/TitleView';
import {ArticleFrame} from './ArticleFrame';
import {closeRecommendForm, editRecommendation, type GroupArticle, withdrawRecommendation} from './groupArticles';

interface Row extends GroupArticle {
  analPayload?: AnalyticsPayload;
}

const edit = (row: GroupArticle) =>
  editRecommendation(row, {metadataId: row.metadata?.id, fetchRecommendsWhenPostSucceed: closeRecommendForm});

const sheet = {0: edit, 1: withdrawRecommendation};

/** An article that a group recommends, with the text of the recommendation. */
export const ColumnRecArticleListItem = memo((row: Row) => {
  const {feed = {}, creator, metadata, analPayload, passedProps} = row;
  if (!metadata) return null;
  const {title, cover, abstract, anonymousFlag} = feed;
  return (
    <ArticleFrame cell={row} analPayload={analPayload} sheet={sheet} divider="between">
      <View style={styles.sides}>
        <View style={styles.texts}>
          <RowBody>
            <View style={styles.title}>
              <FeedTagView feed={feed} style={styles.tag} fontStyle={styles.tagText} />
              <TitleView title={title ?? ''} lineNumber={1} />
            </View>
            <Text style={styles.message}>
              {collapseEmptyLines(metadata.recommendMsg) || decodeEntities(abstract).slice(0, 70)}
            </Text>
          </RowBody>
          <AuthorLink label="文／" creator={creator} anonymousFlag={anonymousFlag} from={passedProps?.from} />
        </View>
        {Boolean(cover) && <CacheImage uri={smallImage(cover, 138, 138)} style={styles.cover} />}
      </View>
    </ArticleFrame>
  );
});
export default ColumnRecArticleListItem;

const styles = StyleSheet.create({
  sides: {flexDirection: 'row', alignItems: 'center', gap: 24},
  texts: {flex: 1, gap: 12},
  title: {flexDirection: 'row', alignItems: 'center'},
  tag: {minHeight: 17},
  tagText: {fontSize: Sizes.font11},
  message: {marginTop: 8, fontSize: Sizes.font13, lineHeight: 20, textAlign: 'justify', color: Colors.text75},
  cover: {width: 66, height: 66, borderRadius: 4, backgroundColor: Colors.bgF2},
});
