import type {Dispatch, SetStateAction} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {CancelrEcommend, EditlRecommendr, RecommendArticle, RemoveRecommend} from '@/app/img';
import {open, popIfShowing} from '@/app/router';
import {runWithToast} from '../runWithToast';
import type {ContributeRecordProps} from './ContributeRecord';

/** The state of an article in a group, and whether the signed-in user may change it. */
export interface RecordStatus {
  hasPermission?: boolean;
  isRecommended?: boolean;
  metadata?: {objectId?: string; recommendMsg?: string};
  status?: {objectId?: string};
}

interface RecordOperationsProps {
  cell: ContributeRecordProps;
  groupId?: string;
  status: RecordStatus;
  setStatus: Dispatch<SetStateAction<RecordStatus>>;
  askAgain: () => void;
}

/** Buttons for managers of a column or plate to recommend or remove an article. */
export function RecordOperations({cell, groupId, status, setStatus, askAgain}: RecordOperationsProps) {
  const {contributionIntoRecommendation, deleteContributionByFeedId, passedProps} = cell;
  const {feedId, group} = passedProps;

  const setRecommended = (isRecommended: boolean, recommendMsg: string) =>
    setStatus(old => ({...old, isRecommended, metadata: {...old.metadata, recommendMsg}}));

  const recommend = (operation?: 'update') => () =>
    open('RECOMMEND_FORM', {
      recommendMsg: status.metadata?.recommendMsg,
      feedId,
      groupId,
      metadataId: status.metadata?.objectId,
      group,
      contributionIntoRecommendation,
      fetchRecommendsWhenPostSucceed: (message: string | undefined, sceneId: string) => {
        if (message !== undefined) setRecommended(true, message);
        // later changes need the recommendation's ids. Without `message`, another manager has already recommended the
        // article, and his `recommendMsg` must be fetched, too
        askAgain();
        popIfShowing(sceneId);
      },
      ...(operation && {operation}),
    });

  const cancel = async () => {
    const texts = {success: '成功取消推荐', failure: '取消失败'};
    const statusId = status.status?.objectId;
    const params = {inboxType: 'groupRecommendation', groupId, feedId, disableNotification: true, statusId};
    if (await runWithToast(deleteContributionByFeedId, params, texts)) setRecommended(false, '');
  };

  const remove = () =>
    runWithToast(
      deleteContributionByFeedId,
      {feedId, inboxType: 'default', groupId},
      {success: '成功移除投稿', failure: '移除失败'},
    );

  const ask = (bodyText: string, onConfirm: () => void) => () =>
    showDialog({headerText: '小提示', bodyText, onConfirm});
  const removal = <Operation icon={RemoveRecommend} text="移除投稿" press={ask('确定要移除投稿吗？', remove)} />;
  return (
    <>
      <Divider />
      {status.isRecommended ? (
        <View style={[styles.buttons, styles.spread]}>
          <Operation icon={EditlRecommendr} text="修改推荐语" press={recommend('update')} />
          <Operation icon={CancelrEcommend} text="取消推荐" press={ask('确定要取消推荐吗？', cancel)} />
          {removal}
        </View>
      ) : (
        <View style={styles.buttons}>
          <Operation icon={RecommendArticle} text="推荐文章" press={recommend()} />
          {removal}
        </View>
      )}
    </>
  );
}

const Operation = ({icon, text, press}: {icon: ImageSourcePropType; text: string; press: () => void}) => (
  <TouchButton changeOpacity onPress={press} style={styles.button}>
    <Image source={icon} />
    <Text style={styles.text}>{text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  buttons: {flexDirection: 'row', justifyContent: 'space-around', paddingHorizontal: 15},
  spread: {justifyContent: 'space-between'},
  button: {minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 5},
  text: {fontSize: Sizes.font13, color: Colors.text75},
});
