import {useEffect, useRef} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {ButtonTypes} from '@/app/components/overlays/AlertDialog';
import {BubbleGuide, type BubbleGuideHandle} from '@/app/components/overlays/BubbleGuide';
import {showDialog, showGuidance} from '@/app/components/overlays/DialogManager';
import {GuidanceImageTypes} from '@/app/components/overlays/guidance/GuidanceImageTypes';
import type {GuidanceParams} from '@/app/components/overlays/guidance/types';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {Photo2} from '@/app/img';
import {open} from '@/app/router';
import type {GallerySection} from './Gallery';

const LONG = '文章发布后会先由版块的管理员审核，通过以后才会出现在首页。';
const nothing = () => undefined;

const toasts = {
  success: () => showToast({text: '投稿成功', type: 'success'}),
  failure: () => showToast({text: '网络连接失败，请稍后再试'}),
  'long text': () => showToast({text: LONG.repeat(2), duration: 10_000}),
};

const dialogs = {
  usual: () => showDialog({bodyText: '确定要取消推荐吗？', onConfirm: nothing}),
  'two lines': () =>
    showDialog({
      headerText: '温馨提示',
      bodyText: '你的手机号已注册WEXA \n 可通过账户密码进行登录',
      confirmText: '登录',
      onConfirm: nothing,
    }),
  'one button': () => showDialog({bodyText: '验证邮箱后才可登录哦', footCustomizeText: '知道啦', onConfirm: nothing}),
  'confirm first': () =>
    showDialog({
      bodyText: '有人正在编辑这篇文章',
      buttonType: ButtonTypes.PUBLISH_MORE_PEOPLE_EDIT,
      confirmText: '继续编辑',
      onConfirm: nothing,
    }),
  'very long text': () => showDialog({bodyText: LONG.repeat(20), onConfirm: nothing}),
};

const invited = (inviteCodeParams: GuidanceParams['inviteCodeParams']) => () =>
  showGuidance({guidanceType: 'invite_code', modelStyle: {height: 320}, inviteCodeParams});

const group = {id: 'g1', subType: 'classSite', name: '高一三班', campus: '青禾中学'};

const cards = {
  'two steps': () =>
    showGuidance({
      guidanceText: '长按专栏可取消推荐',
      nextText: '下一个',
      imageType: GuidanceImageTypes.GUIDANCE_ARTICLE,
      notHide: true,
      sureBtn: () => showGuidance({guidanceText: '推荐优质专栏到版块', nextText: '我知道了'}),
    }),
  'with title': () =>
    showGuidance({title: '创建专栏', guidanceText: LONG, nextText: '我知道了', imageType: 'GUIDANCE_COLUMN_ADD'}),
  activity: () =>
    showGuidance({
      guidanceType: 'showActivity',
      imageType: 'GUIDANCE_ACTIVITY',
      title: '提交成功',
      guidanceText: '审核通过后会通知你',
      nextText: '我知道了',
    }),
  'text only': () =>
    showGuidance({
      guidanceType: 'noImage',
      guidanceText: '命题作业集发布字数限制100字 \n若发布材料命题 \n 请在文章发布后 \n在此粘贴文章链接',
      nextText: '确定',
      otherLinkText: () => <Text style={styles.link}>查看详细说明 »</Text>,
    }),
  medal: () =>
    showGuidance({
      guidanceType: 'AllBackground',
      data: {
        name: '五星作者',
        desc: '写作之星的荣誉',
        require: '发表过十篇五星文章',
        applyCondition: '每学期申请一次',
        canApply: true,
      },
      modalContainerStyle: {width: PAGE_WIDTH - 70, height: PAGE_HEIGHT, backgroundColor: Colors.trans},
    }),
  letter: () =>
    showGuidance({
      guidanceType: 'showDynamicLetter',
      modelStyle: {width: 288, height: 372, backgroundColor: Colors.trans},
    }),
  'what to write': () =>
    showGuidance({
      guidanceType: 'chooseArticleType',
      modelStyle: {width: PAGE_WIDTH, height: PAGE_HEIGHT, borderRadius: 0},
      havePostActivityArticlePerm: true,
      havePostSiteNotifyArticlePerm: true,
    }),
  'certified teacher': () => showGuidance({guidanceType: 'apply_certification_success', modelStyle: {height: 347}}),
  'class joined': invited({type: 'group', group}),
  'code refused': invited({type: 'user', inviteCodeStatus: 10012}),
  'code rewarded': invited({type: 'user', inviteCodeStatus: 10021}),
  'code accepted': invited({type: 'user', inviteCodeStatus: 10014}),
};

const pictures = Object.fromEntries(
  Object.values(GuidanceImageTypes).map(imageType => [
    imageType,
    () => showGuidance({imageType, guidanceText: '创建属于你的专栏，整理优秀作品', nextText: '我知道了'}),
  ]),
);

const scenes = {
  ACTION_SHEET: () =>
    open('ACTION_SHEET', {
      operations: [
        {text: '推荐文章', event: () => showToast({text: '推荐成功', type: 'success'})},
        {text: '移到草稿箱', desc: '只有自己能看到，可以随时再发布'},
        {text: '删除', color: Colors.red5b},
      ],
    }),
  GUIDANCE: () => open('GUIDANCE', {guidanceText: '邀请同学一起写作', imgSource: Photo2, nextText: '我知道了'}),
  GUIDANCE_N: () => open('GUIDANCE_N', {groupId: 'g1', name: '高一年级三班', school: '青禾中学'}),
  CHOOSE_ARTICLE_TYPE: () => open('CHOOSE_ARTICLE_TYPE'),
  SHARE_VIEW: () => open('SHARE_VIEW', {sharePayload: {title: '外婆的秤', url: 'https://wexa.invalid/feed/1'}}),
  'SHARE_VIEW, a picture': () =>
    open('SHARE_VIEW', {sharePayload: {shareType: 'shareInviteCodeImage', shareView: Invitation}}),
};

const Invitation = () => (
  <View style={styles.invitation}>
    <Image source={Photo2} style={styles.photo} />
    <Text style={styles.name}>和我一起写作，邀请码 2046</Text>
  </View>
);

const Openers = ({of}: {of: Record<string, () => void>}) => (
  <View style={styles.openers}>
    {Object.entries(of).map(([name, show]) => (
      <TouchButton key={name} changeOpacity onPress={() => show()} style={styles.opener}>
        <Text style={styles.name}>{name}</Text>
      </TouchButton>
    ))}
  </View>
);

function Bubble({isShowTop, arrowOffset}: {isShowTop?: boolean; arrowOffset: number}) {
  const bubble = useRef<BubbleGuideHandle>(null);
  useEffect(() => void bubble.current?.showGuide(), []);
  return (
    <View style={styles.stage}>
      <BubbleGuide
        ref={bubble}
        guideKey={`gallery${arrowOffset}`}
        content="这里滑动可以看到更多的版块哟"
        isShowTop={isShowTop}
        arrowOffset={arrowOffset}
        style={styles.bubble}
      />
    </View>
  );
}

export const overlayExamples: GallerySection = {
  name: 'overlays',
  exhibits: {
    toasts: () => <Openers of={toasts} />,
    dialogs: () => <Openers of={dialogs} />,
    cards: () => <Openers of={cards} />,
    'pictures of the cards': () => <Openers of={pictures} />,
    scenes: () => <Openers of={scenes} />,
    'bubble, arrow on top': () => <Bubble isShowTop arrowOffset={91} />,
    'bubble, arrow below': () => <Bubble arrowOffset={-11} />,
    loading: () => (
      <View style={styles.loading}>
        <LoadingOverlay indicatorStyle={styles.spinner} />
      </View>
    ),
  },
};

const styles = StyleSheet.create({
  openers: {flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginHorizontal: 16},
  opener: {paddingVertical: 8, paddingHorizontal: 12, borderRadius: 16, backgroundColor: Colors.white},
  name: {fontSize: 13, color: Colors.mainColor},
  invitation: {width: 240, padding: 20, alignItems: 'center', backgroundColor: Colors.white},
  photo: {width: 160, height: 160, marginBottom: 12},
  link: {fontSize: 16, marginTop: 12, color: Colors.mainColor},
  stage: {height: 70},
  bubble: {left: 16},
  loading: {height: 140},
  spinner: {position: 'relative', top: 0, left: 0},
});
