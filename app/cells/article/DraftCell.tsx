import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Divider, RightDivider} from '@/app/components/Divider';
import type {CellProps} from '@/app/components/lists/cell';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {usePickedPicture} from '@/app/components/pictures/usePickedPicture';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Cloud} from '@/app/img';
import {open} from '@/app/router';
import {decodeEntities} from '@/app/services/HtmlTextUtils';
import {smallImage} from '@/app/services/imageAddresses';
import {timeText} from '@/app/services/times';
import type {ActionParams} from '@/packages/common/params';
import type {FeedDraftDetail} from '@/packages/content/model/feed/draftViews';
import {FeedTagView} from '../parts/FeedTagView';
import {TitleView} from '../parts/TitleView';
import {runWithToast} from '../runWithToast';
import {hasNewerVersion, NO_TITLE, newerVersionMessage, openDraftRow} from './openDraft';

interface DraftParams {
  draftId?: string;
  parentId?: string;
  parentType?: string;
  statusId?: string;
  articleId?: string;
}

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    deleteDraft?: (params: ActionParams<DraftParams>) => unknown;
    resolveConflictDraft?: (choice: {draftId: string; isChooseLocal: boolean}) => unknown;
    /** Set if an editor has opened the list: the chosen draft then opens in this editor, not in a new one. */
    onSwitchDraft?: (draft: object) => void;
  }

  interface PassedProps {
    /** `tags`, `ctrbTags` and `showAlertType` come from the editor that shows the list. */
    tags?: string[];
    ctrbTags?: string[];
    showAlertType?: string;
  }
}

type Row = CellProps<Partial<FeedDraftDetail>>;

function press({operations, passedProps, ...row}: Row) {
  const {draftType, feedId = ''} = row;
  // a review is written on the page of the article that it is about
  if (draftType === 'review') return open('FEED_DETAIL', {feedType: 'article', feedId});
  const {resolveConflictDraft, onSwitchDraft} = operations;
  const {tags, ctrbTags, showAlertType} = passedProps;
  const given = {tags, ctrbTags, ...(showAlertType && {showAlertType})};
  openDraftRow(row, {resolveConflictDraft, onSwitchDraft, given});
}

const remove = (row: Row) =>
  showDialog({
    headerText: '提示',
    // if the backend has a newer version, which the row doesn't show, warns that it will be deleted, too
    bodyText: `${row.hasRemoteDraft ? `${newerVersionMessage()}\n` : ''}删除草稿不能恢复`,
    async onConfirm() {
      const {draftId, feedId, draftType, statusId, articleId, operations} = row;
      // don't delete newer text from another device, which the user may never have seen
      const isNewer = await hasNewerVersion(row);
      if (isNewer !== false) return showToast({text: isNewer ? newerVersionMessage() : '网络错误'});
      const params = {draftId, parentId: feedId, parentType: draftType, statusId, articleId};
      runWithToast(operations.deleteDraft, params, {success: '删除草稿成功'});
    },
  });

/** Unpublished text: a new article, changes to a published one, or a review. */
const DraftCell = memo((row: Row) => {
  const {draftType, title, abstract, updatedAt, wordCount = 0, syncFlag, category, passedProps} = row;
  const cover = usePickedPicture(row.cover);
  return (
    <View style={styles.block}>
      <TouchButton
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        onPress={() => press(row)}
        onLongPress={() => row.operations.showActionSheet?.(index => index === 0 && remove(row))}
        style={styles.row}
      >
        <View style={styles.texts}>
          {draftType === 'feed' && (
            <View style={styles.line}>
              <FeedTagView feed={{category}} />
              <TitleView title={title?.trim() || NO_TITLE} lineNumber={1} />
            </View>
          )}
          {Boolean(abstract) && (
            <Text numberOfLines={2} style={styles.abstract}>
              {decodeEntities(abstract)}
            </Text>
          )}
          <View style={[styles.line, styles.bottom]}>
            <Text style={styles.small}>{timeText(updatedAt)}</Text>
            <Text style={styles.small}>{`字数:${Math.max(0, wordCount)}`}</Text>
            {syncFlag && <Image source={Cloud} />}
            <Text style={[styles.small, syncFlag && styles.synced]}>{syncFlag ? '已同步至云端' : '仅本地保存'}</Text>
          </View>
        </View>
        {Boolean(cover) && <CacheImage uri={smallImage(cover, COVER, COVER)} style={styles.cover} />}
      </TouchButton>
      {passedProps.isLastRow ? <Divider /> : <RightDivider />}
    </View>
  );
});
export default DraftCell;

const COVER = 92;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', gap: 15, paddingHorizontal: 15, paddingVertical: 14},
  texts: {flex: 1, gap: 8},
  line: {flexDirection: 'row', alignItems: 'center'},
  bottom: {flexWrap: 'wrap', gap: 8},
  abstract: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.text75},
  small: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  synced: {marginLeft: -4, color: Colors.mainColor},
  cover: {width: COVER, height: COVER, borderRadius: 4, backgroundColor: Colors.bgF2},
});
