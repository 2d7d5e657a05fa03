import {Image, StyleSheet} from 'react-native';
import {OfficialTeacher, RewardCancel} from '@/app/img';
import {open} from '@/app/router';
import {hideGuide} from '../DialogManager';
import {CloseControl} from './CloseControl';
import {ResultCard} from './ResultCard';
import type {GuidanceParams} from './types';

export function ApplyCertificationSuccessView({hideApplyCertificationSuccessGuide: hideApplyGuide}: GuidanceParams) {
  const close = () => {
    hideApplyGuide?.();
    hideGuide();
  };
  const complete = () => {
    close();
    open('EDIT_PROFILE_VIEW');
  };
  return (
    <ResultCard
      picture={<Image source={OfficialTeacher} resizeMode="contain" style={styles.picture} />}
      title="恭喜您成为平台官方认证教师"
      lines={['继续完善个人简历', '可以提升您的影响力哦!']}
      label="完善资料"
      onPress={complete}
      customAnalPayload={{event: '我的-点击弹框完善资料按钮'}}
    >
      <CloseControl
        picture={RewardCancel}
        onPress={close}
        customAnalPayload={{event: '我的-点击弹框关闭按钮'}}
        style={styles.close}
      />
    </ResultCard>
  );
}

const styles = StyleSheet.create({
  picture: {width: 167, height: 116},
  close: {position: 'absolute', top: 0, right: 0, padding: 15},
});
