import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {CompactAuthor} from '@/app/cells/parts/AuthorView';
import {RightDivider} from '@/app/components/Divider';
import {HighlightedText} from '@/app/components/HighlightedText';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {FoundArticle} from '@/packages/common/contract/feedLists';

interface SearchArticleCellProps {
  hit: FoundArticle;
  searchKey: string;
}

const payload = {code: 20202, event: '全站搜索-浏览文章'};

export const SearchArticleCell = memo(({hit, searchKey}: SearchArticleCellProps) => {
  const {id, title, creatorId, creatorAvatar, creatorName, createdAt} = hit;
  const {readCount, likeDegree = 0, totalCommentCount} = hit;
  const from = {source: 'searchResult', subSource: '', objectId: id};

  function openArticle() {
    const activity = hit.category === 'activityFeed' && hit.relatedActivity?.objectId;
    if (activity) open('ACTIVITY_PRACTICE_DETAILS', {groupId: activity, groupType: 'activity'});
    else open('FEED_DETAIL', {feedId: id, feedType: 'article', from: calcuStatFromParam('feed', from)});
  }
  return (
    <View style={styles.block}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        analPayload={payload}
        onPress={openArticle}
        ignoresLongPress
        style={styles.row}
      >
        <CompactAuthor
          creator={{id: creatorId, avatar: creatorAvatar, nickname: creatorName}}
          pubTime={createdAt}
          from={calcuStatFromParam('user', from)}
        />
        <RowBody style={styles.texts}>
          <HighlightedText searchKey={searchKey} text={title} style={styles.title} />
          <Text style={styles.counts}>
            {`阅读 ${atLeastZero(readCount)} · 喜欢度 ${likeDegree} · 点评和评论 ${atLeastZero(totalCommentCount)}`}
          </Text>
        </RowBody>
      </TouchRow>
      <RightDivider />
    </View>
  );
});

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {gap: 8, paddingHorizontal: 15, paddingVertical: 12},
  texts: {gap: 6},
  title: {fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold'},
  counts: {fontSize: Sizes.font11, lineHeight: 15, color: Colors.textB4},
});
