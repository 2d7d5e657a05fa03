import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {showToast} from '@/app/components/overlays/Toast';
import {SettingRowItem} from '@/app/components/rows/SettingRowItem';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router/sceneTable';
import type {PublishConfiguration} from '@/packages/common/contract/publishTags';
import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {ConfigurationPage} from './ConfigurationPage';
import {type ConfigurationProvidedProps, injectedActions} from './configurationProps';

type Own = SceneProps['ACTIVITY_CONFIGURATION'];

/** For a new activity, no class or column is preselected. A published one keeps all its groups. */
const presetsOf = ({source, ctrbTags = []}: Own) =>
  source ? ctrbTags : ctrbTags.filter(tag => !/^(classSite|column)/.test(tag));

function ActivityConfiguration(props: Own & ConfigurationProvidedProps) {
  const fixed = props.activityType?.type ? props.activityType : undefined;
  const [chosen, setChosen] = useState(props.activityType);
  const [activityTypes, setActivityTypes] = useState<PublishConfiguration['activityTypes']>([]);

  const chooseType = () => {
    if (fixed) return showToast({text: '活动类型不可更改'});
    if (activityTypes?.length) openActionSheetWith(activityTypes.map(one => [one.label, () => setChosen(one)]));
  };
  return (
    <ConfigurationPage
      {...props}
      kind="activity"
      presets={presetsOf(props)}
      onConfiguration={answer => setActivityTypes(answer.activityTypes)}
      missing={chosen?.type ? undefined : '请选择活动类型'}
      subCategory={chosen?.type}
      header={
        <View>
          <SettingRowItem title="活动类型" text={chosen?.label || '请先选择'} action={chooseType} showDivider />
          <Text style={styles.hint}>
            <Text style={styles.star}>* </Text>
            以上信息一旦提交，将不能再修改
          </Text>
          <View style={styles.gap} />
        </View>
      }
    />
  );
}

const ActivityConfigurationScene = (props: Own) => (
  <ActiveUserContainer {...props} component={ActivityConfiguration} injectedActions={injectedActions} />
);
export default ActivityConfigurationScene;

const styles = StyleSheet.create({
  hint: {paddingHorizontal: 15, paddingVertical: 10, fontSize: Sizes.font12, color: Colors.text75},
  star: {color: Colors.red5b},
  gap: {height: 8, backgroundColor: Colors.bgColor},
});
