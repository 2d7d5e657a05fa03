import {memo, useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {PLATE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {SmallTick} from '@/app/img';
import {open} from '@/app/router';
import {authorName} from '../parts/AuthorLink';
import {CompactAuthor} from '../parts/AuthorView';
import {PillButton} from '../parts/PillButton';
import {TitleView} from '../parts/TitleView';
import {type AuditRow, applyTypeOf, openAuditSheet, openSheetForState, reloadList} from './auditOperations';
import {AuditCellTypes} from './auditTypes';

const {approving, approved, rejected, recommended} = AuditCellTypes;

function timeOf({metadata = {}, contributeTime, passedProps}: AuditRow) {
  if (passedProps?.itemType === approving) return metadata.createdAt;
  if (passedProps?.itemType === recommended) return contributeTime || metadata.createdAt;
  return metadata.approveTime || metadata.updatedAt;
}

const reviewOf = ({reviewCount, commentCount}: NonNullable<AuditRow['feed']>) =>
  (reviewCount ? '' : '无点评') + (commentCount ? '' : '无评论');

function openArticle(row: AuditRow) {
  const {feed, status, statusId, passedProps} = row;
  if (!feed?.id) return;
  const {id: groupId, subType: groupType, name: groupName} = (passedProps?.group ?? {}) as {[field: string]: string};
  open('FEED_DETAIL', {
    feedId: feed.id,
    feedType: 'article',
    ...(passedProps?.itemType === approving && {
      statusId: statusId || status?.id,
      groupType,
      groupId,
      groupName,
      applyType: applyTypeOf(row),
      onDecidedElsewhere: () => void reloadList(row),
    }),
    from: calcuStatFromParam('feed', passedProps?.from),
  });
}

const AuditFeedCell = memo((row: AuditRow) => {
  const {feed = {}, creator, passedProps} = row;
  const {title, readCount = 0, likeDegree = 0, totalCommentCount = 0, score} = feed;
  const comments = totalCommentCount > 0 ? ` · 点评和评论 ${totalCommentCount}` : '';
  return (
    <View style={styles.block}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        onPress={() => openArticle(row)}
        onLongPress={() => openSheetForState(row)}
        style={styles.row}
      >
        <CompactAuthor
          isNameQuiet
          creator={creator}
          anonymousFlag={feed.anonymousFlag}
          pubTime={timeOf(row)}
          from={calcuStatFromParam('user', passedProps?.from)}
        />
        <View style={styles.middle}>
          <RowBody style={styles.texts}>
            <TitleView title={title ?? ''} lineNumber={2} />
            <Text style={styles.small}>{`阅读 ${Math.max(0, readCount)} · 喜欢度 ${likeDegree} ${comments}`}</Text>
          </RowBody>
          <View style={styles.state}>
            <State row={row} />
            {score ? (
              <Text style={styles.small}>{`推荐度 ${score.toFixed(1)}`}</Text>
            ) : (
              <Text style={[styles.small, styles.warning]}>{reviewOf(feed)}</Text>
            )}
          </View>
        </View>
        <Result {...row} />
        <Labels {...row} />
      </TouchRow>
      {!passedProps?.isLastRow && <RightDivider />}
    </View>
  );
});
export default AuditFeedCell;

function State({row}: {row: AuditRow}) {
  const [isBusy, setBusy] = useState(false);
  const type = row.passedProps?.itemType;
  if (type === approving)
    return <PillButton text="审核" isDone={isBusy} onPress={() => openAuditSheet(row, setBusy)} />;
  if (type !== approved && type !== rejected) return null;
  return <PillButton isDone text={type === approved ? '已通过' : '已拒绝'} />;
}

/** Shows the reason of a rejection, or the text of a recommendation. */
function Result({metadata = {}, contributorNickname = '', passedProps}: AuditRow) {
  const {applyRemark, recommendMsg = ''} = metadata;
  const lines =
    passedProps?.itemType === recommended
      ? [`已被 ${contributorNickname} 推荐`, recommendMsg]
      : [passedProps?.itemType === rejected && applyRemark ? `拒绝理由：${applyRemark}` : ''];
  const shown = lines.filter(line => line.trim());
  if (!shown.length) return null;
  return (
    <View style={styles.box}>
      {shown.map(line => (
        <Text key={line} style={styles.result}>
          {line}
        </Text>
      ))}
    </View>
  );
}

function Labels({feed, creator, contributor, approver, sourceGroup, isRecommended, passedProps}: AuditRow) {
  const type = passedProps?.itemType;
  if (type === approving) {
    const isAuthor = Boolean(contributor?.id) && contributor?.id === creator?.id;
    const name = authorName(contributor, isAuthor && feed?.anonymousFlag);
    const source = sourceGroup
      ? `  ${sourceGroup.subType === PLATE ? '[版块]' : '[专栏]'} ${sourceGroup.name ?? ''}`
      : '';
    return <Text style={styles.small}>{`投稿人: ${name}${isAuthor ? '(作者)' : ''}${source}`}</Text>;
  }
  const hasTick = type === approved && isRecommended;
  const hasApprover = (type === approved || type === rejected) && approver;
  if (!hasTick && !hasApprover) return null;
  return (
    <View style={styles.labels}>
      {hasTick && (
        <View style={styles.badge}>
          <Image source={SmallTick} />
          <Text style={[styles.small, styles.accent]}>已推荐</Text>
        </View>
      )}
      {hasApprover && <Text style={[styles.small, styles.end]}>{`处理人：${approver.nickname ?? ''}`}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {gap: 10, paddingHorizontal: 15, paddingVertical: 14},
  middle: {flexDirection: 'row', gap: 10},
  texts: {flex: 1, gap: 8},
  state: {width: 88, alignItems: 'center', gap: 6},
  small: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  warning: {color: Colors.red},
  accent: {color: Colors.mainColor},
  box: {padding: 10, gap: 4, borderRadius: 4, backgroundColor: Colors.bgF8},
  result: {fontSize: Sizes.font13, lineHeight: 20, color: Colors.text75},
  labels: {flexDirection: 'row', alignItems: 'center'},
  badge: {flexDirection: 'row', alignItems: 'center', gap: 4},
  end: {marginLeft: 'auto'},
});
