import {setStringAsync} from 'expo-clipboard';
import {StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open, type SceneProps} from '@/app/router';
import {GroupContainer, type GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import {ClassCard} from './ClassCard';

type InviteProps = SceneProps['CLASSSITE_INVITE'];

const ClassSiteInviteView = (props: InviteProps) => (
  <GroupContainer component={InvitePage} getMembDetailInfo groupType={CLASS_SITE} {...props} />
);
export default ClassSiteInviteView;

const TIPS = [
  '1. 输入邀请码即可免审核快速加入班级',
  '2. 新用户在注册时，填入班级邀请码，注册完成即加入班级',
  '3. 已注册用户，在「我的」页面点击「邀请码」 进入页面输入邀请码快速加入班级',
];

/** Shows the invite code of a class for sharing. After creating a class the user continues from here to its page. */
function InvitePage({site, activeUserInfo, types}: InviteProps & GroupProvidedProps) {
  const {id: groupId = '', name = '', coverImage, inviteCode = ''} = site;
  const isNew = types === 'create';
  const copy = async () => {
    const className = name.endsWith('班') ? name : `${name}班`;
    const text = `【WEXA】${activeUserInfo?.nickname ?? ''}邀请你加入${className}，班级邀请码:${inviteCode}`;
    const isCopied = await setStringAsync(text).catch(() => false);
    showToast(isCopied ? {text: '内容已复制到剪贴板', type: 'success'} : {text: '操作失败'});
  };
  return (
    <View style={styles.page}>
      <View style={[styles.upper, {flex: isNew ? 222 : 198}]}>
        <ClassCard name={name} coverImage={coverImage} />
        {isNew && <Text style={styles.praise}>哇! 一颗班级新星冉冉升起</Text>}
      </View>
      <View style={[styles.lower, {flex: isNew ? 405 : 382}]}>
        <View style={styles.codePlace}>
          <Text style={styles.label}>班级邀请码</Text>
          <Text selectable style={styles.code}>
            {inviteCode}
          </Text>
        </View>
        <TouchButton changeOpacity onPress={copy} style={styles.button}>
          <Text style={styles.buttonText}>一键复制</Text>
        </TouchButton>
        <View style={styles.tips}>
          <Text style={styles.heading}>关于邀请码</Text>
          {TIPS.map(tip => (
            <Text key={tip} style={styles.tip}>
              {tip}
            </Text>
          ))}
        </View>
      </View>
      <NavBar
        title={isNew ? '班级创建成功' : '班级邀请码'}
        showLeftImage
        {...(isNew && {
          showRightText: true,
          rightText: '完成',
          rightClickEvent: () => open('GROUP_DETAIL_VIEW', {groupId, groupType: CLASS_SITE, type: 'replace'}),
        })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  upper: {alignItems: 'center', justifyContent: 'space-evenly', backgroundColor: Colors.bgColorF5},
  praise: {fontSize: Sizes.font15, color: Colors.text75},
  lower: {
    alignItems: 'center',
    justifyContent: 'space-evenly',
    paddingHorizontal: 15,
    paddingBottom: PAGE_PADDING_BOTTOM,
  },
  codePlace: {alignItems: 'center', gap: 10},
  label: {fontSize: Sizes.font14, color: Colors.text75},
  code: {minHeight: 40, fontSize: 32, lineHeight: 40, letterSpacing: 4, color: Colors.text81f0},
  button: {
    width: PAGE_WIDTH - 30,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.BrColorC8,
    borderRadius: 4,
  },
  buttonText: {fontSize: Sizes.font16, color: Colors.mainTextColor},
  tips: {alignSelf: 'stretch', gap: 6},
  heading: {fontSize: Sizes.font14, fontWeight: 'bold', color: Colors.mainTextColor},
  tip: {fontSize: Sizes.font12, lineHeight: 18, color: Colors.text75},
});
