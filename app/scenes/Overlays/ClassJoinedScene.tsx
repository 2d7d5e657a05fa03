import {StyleSheet, Text, View} from 'react-native';
import {DialogButton} from '@/app/components/overlays/AlertDialog';
import {ClassPicture} from '@/app/components/overlays/guidance/ClassPicture';
import {Colors} from '@/app/constants/Theme';
import {HaveALookBg} from '@/app/img';
import {open, popIfShowing, useScene} from '@/app/router';
import {CardPage} from './CardPage';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GUIDANCE_N: ClassJoinedProps;
  }
}

interface ClassJoinedProps {
  groupId?: string;
  coverImage?: string;
  name?: string;
  school?: string;
}

/** Tells the user that he has joined a class with an invite code. */
export default function ClassJoinedScene({groupId, coverImage, name = '', school}: ClassJoinedProps) {
  const {id} = useScene();
  const close = () => popIfShowing(id);
  const visitClass = () => {
    if (close()) setTimeout(() => open('GROUP_DETAIL_VIEW', {groupId, groupType: 'classSite'}));
  };
  const letters = Array.from(name);
  const shortName = letters.length > 5 ? `${letters.slice(0, 4).join('')}...` : name;
  return (
    <CardPage onClose={close}>
      <View style={styles.card}>
        <Text style={styles.title}>你已通过邀请码加入班级</Text>
        <ClassPicture ground={HaveALookBg} coverImage={coverImage} name={shortName} size={70} />
        <Text style={styles.school}>{school}</Text>
        <View style={styles.gap} />
        <DialogButton labelText="去班级看看" onPress={visitClass} />
      </View>
    </CardPage>
  );
}

const styles = StyleSheet.create({
  card: {flex: 1, alignItems: 'center', paddingTop: 40, paddingBottom: 35, backgroundColor: Colors.white},
  title: {fontSize: 16, marginBottom: 24, color: Colors.mainTextColor},
  school: {fontSize: 14, marginTop: 14, marginHorizontal: 20, textAlign: 'center', color: Colors.text96},
  gap: {flexGrow: 1},
});
