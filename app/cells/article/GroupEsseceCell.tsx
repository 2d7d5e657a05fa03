import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {getGroupTypeName} from '@/app/constants/GroupTypeNames';
import {Colors, Sizes} from '@/app/constants/Theme';
import {decodeEntities} from '@/app/services/HtmlTextUtils';
import {smallImage} from '@/app/services/imageAddresses';
import {CompactArticle} from './CompactArticle';
import {
  authorInGroup,
  editRecommendation,
  type GroupArticle,
  handlerIfManager,
  isRecommended,
  openManagerSheet,
  openRecommendFormIfAllowed,
  removeFromGroup,
  stickMenuEntry,
  timeOf,
  withdrawRecommendation,
} from './groupArticles';

declare module '@/app/components/lists/cell' {
  interface PassedProps {
    showRecommendMsg?: boolean;
  }
}

const remove = (row: GroupArticle) =>
  removeFromGroup(row, `确定要从${getGroupTypeName(row.passedProps?.group?.subType)}中移除该文章吗`);

function openSheet(row: GroupArticle) {
  const isEssenceList = row.passedProps?.type === 'GROUP_RECOMMENDATION';
  openManagerSheet(row, [
    ...(isEssenceList ? [] : [stickMenuEntry(row)]),
    ...(isEssenceList || isRecommended(row)
      ? ([
          ['修改推荐语', editRecommendation],
          ['取消推荐', withdrawRecommendation],
        ] as [string, typeof remove][])
      : ([['推荐文章', openRecommendFormIfAllowed]] as [string, typeof remove][])),
    ['移除该文章', remove],
  ]);
}

const GroupEsseceCell = memo((row: GroupArticle) => {
  const {feed, metadata, isSticked, passedProps} = row;
  if (!feed?.id) return null;
  const {cover, abstract} = feed;
  const tags = [isSticked && 'top', isRecommended(row) && 'essence'].filter(tag => tag !== false && tag !== undefined);
  return (
    <CompactArticle
      cell={{...row, creator: authorInGroup(row), activeUserId: row.config?.activeUserId}}
      pubTime={timeOf(row)}
      tags={{isSingle: false, specialTagTypes: tags}}
      onLongPress={handlerIfManager(row, () => openSheet(row))}
      aside={Boolean(cover) && <CacheImage uri={smallImage(cover, COVER, COVER)} style={styles.cover} />}
      below={
        passedProps?.showRecommendMsg &&
        metadata && (
          <View style={styles.box}>
            <Text numberOfLines={3} style={styles.message}>
              {metadata.recommendMsg || decodeEntities(abstract).slice(0, 70)}
            </Text>
          </View>
        )
      }
      divider="between"
    />
  );
});
export default GroupEsseceCell;

const COVER = 80;

const styles = StyleSheet.create({
  cover: {width: COVER, height: COVER, borderRadius: 4, backgroundColor: Colors.bgF2},
  box: {marginHorizontal: 15, marginBottom: 14, padding: 10, borderRadius: 4, backgroundColor: Colors.bgF8},
  message: {fontSize: Sizes.font13, lineHeight: 20, color: Colors.text75},
});
