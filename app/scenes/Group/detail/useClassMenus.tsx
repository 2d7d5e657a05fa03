import {StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import type {PopupMenuItem} from '@/app/components/menus/PopupMenu';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {useServiceDesk} from '@/app/components/useServiceDesk';
import {closeSceneAfterDelay, useSubmitOnce} from '@/app/components/useSubmitOnce';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DetailApproval, DetailAttest, DetailInvitation, DetailMemberReview, DetailSetting} from '@/app/img';
import {currentScene, open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import type {GroupPageProps} from '../groupPage';

const LEAVE_AFTER = 200;

/**
 * Returns the action of the button "一键同步" on `GROUP_CONTRIBUTE_VIEW`: contributes all public articles of the user to
 * his class, and closes that page.
 */
function useSyncAllArticles({groupId, site, contributeAllArticleIntoGroups}: GroupPageProps) {
  const {send: sync} = useSubmitOnce(async () => {
    const sceneId = currentScene()?.id ?? '';
    const synced = await outcome(contributeAllArticleIntoGroups, {groupId, abstUser: site.abstUser});
    if (!synced.ok) return showToast({text: failureText(synced.error, '同步失败')});
    showToast({text: '正在玩命的为你同步', type: 'success'});
    // don't return the result: after true, `useSubmitOnce` would ignore all further calls of `sync`
    await closeSceneAfterDelay(LEAVE_AFTER, sceneId);
  });
  return function syncAllArticleToGroup() {
    showDialog({
      headerText: '小提示',
      bodyText: '一键同步文章到班级\n同步时间约3-7分钟，请稍后刷新页面',
      cancelText: '取消',
      confirmText: '确定',
      onConfirm: sync,
    });
  };
}

const CertificationTips = () => (
  <View style={styles.tips}>
    <Text style={styles.tip}>班级认证成功后，可点亮专属认证标识</Text>
    <Text style={styles.how}>点击按钮与WEXA课代表进行申请</Text>
  </View>
);

/** The menu in the navigation bar of a class, for its members. */
export function useClassMenus(props: GroupPageProps) {
  const {groupId, site, isGroupOwner, isGroupAdmin, isGroupMember} = props;
  const {isPreparing, ask} = useServiceDesk('classSite');
  const syncAllArticleToGroup = useSyncAllArticles(props);

  const certificationClass = () =>
    showDialog({
      headerText: '小提示',
      bodyView: CertificationTips,
      footCustomizeText: '立即申请',
      backdropPressToClose: true,
      onConfirm: ask,
    });
  const chooseArticles = () => {
    if (!isGroupMember) return;
    open('GROUP_CONTRIBUTE_VIEW', {
      title: '同步文章',
      searchPayload: '搜索文章标题',
      navBarConfig: {
        containerStyle: {backgroundColor: Colors.navBarColorGreen},
        showRightText: true,
        rightText: '一键同步',
        rightClickEvent: syncAllArticleToGroup,
      },
      operationType: 'classSiteSyncArticle',
      ...props,
    });
  };
  const isUncertified = isGroupAdmin && isGroupOwner && site.status === 'unrecognized';
  const menus: (PopupMenuItem | false)[] = [
    {
      icon: DetailInvitation,
      text: '邀请同学',
      clickEvent: () => open('GROUP_SEARCH_MEMBER', {groupId, groupType: 'classSite'}),
    },
    isGroupAdmin && {
      icon: DetailMemberReview,
      text: '成员审核',
      clickEvent: () => open('MEMBER_REVIEW', {groupId}),
    },
    {icon: DetailApproval, text: '同步文章', clickEvent: chooseArticles},
    isUncertified && {icon: DetailAttest, text: '认证班级', clickEvent: certificationClass},
    {
      icon: DetailSetting,
      text: '班级设置',
      isLastIndex: true,
      clickEvent: () => open('GROUP_SETTING_VIEW', {siteType: site.subType, groupId, isGroupAdmin}),
    },
  ];
  return {menus: menus.filter(item => item !== false), isPreparing};
}

const styles = StyleSheet.create({
  tips: {paddingTop: 24, paddingBottom: 12, gap: 8, alignItems: 'center'},
  tip: {fontSize: Sizes.font16, textAlign: 'center', color: Colors.mainTextColor},
  how: {fontSize: Sizes.font12, textAlign: 'center', color: Colors.text96},
});
