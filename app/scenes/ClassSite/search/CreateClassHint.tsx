import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultNoCannotFind} from '@/app/img';
import {open} from '@/app/router';

const CreateClassHint = ({text}: {text: string}) => (
  <Text style={styles.text}>
    {text}
    <Text accessibilityRole="link" onPress={() => open('CREATE_CLASSSITE')} style={styles.link}>
      创建新班级
    </Text>
  </Text>
);

export const RecommendationHeader = () => (
  <View style={styles.header}>
    <View style={styles.question}>
      <CreateClassHint text="这些是你的班级吗？你也可以直接" />
    </View>
    <Divider />
  </View>
);

/** Shown if a search finds no class, or if there are no suggestions before a search. */
export const NoClassFound = ({hasSearched}: {hasSearched: boolean}) => (
  <View style={styles.nothing}>
    <Image source={DefaultNoCannotFind} />
    {hasSearched ? (
      <>
        <Text style={styles.title}>很遗憾没有找到哦</Text>
        <Text style={styles.text}>尝试简化搜索条件如输入“师大”或“1603”</Text>
        <CreateClassHint text="也可以直接" />
      </>
    ) : (
      <CreateClassHint text="居然没有匹配到班级，尝试搜索一下或" />
    )}
  </View>
);

const styles = StyleSheet.create({
  text: {fontSize: Sizes.font13, lineHeight: 20, textAlign: 'center', color: Colors.text96},
  link: {color: Colors.text81f0},
  header: {backgroundColor: Colors.white},
  question: {alignItems: 'flex-start', paddingHorizontal: 15, paddingVertical: 12},
  nothing: {flex: 1, alignItems: 'center', gap: 8, paddingTop: 60, paddingHorizontal: 30},
  title: {fontSize: Sizes.font16, lineHeight: 22, color: Colors.text75},
});
