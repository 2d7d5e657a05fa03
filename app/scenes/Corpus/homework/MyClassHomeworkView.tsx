import {StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {NavBar} from '@/app/components/NavBar';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router/sceneTable';
import {FeedListContainer} from '@/packages/content/containers/FeedListContainer';
import {homeworkStyles} from './homeworkStyles';

export default function MyClassHomeworkView(props: SceneProps['MY_CLASS_HOMEWORK_VIEW']) {
  const {groupId, activeUserId, penName, handleSubmitWork} = props;
  return (
    <View style={homeworkStyles.page}>
      <Text style={homeworkStyles.hint}>若作业没有投稿到社区，则只有班级管理员可见</Text>
      <RightDivider />
      <FeedListContainer
        component={PageContent<ListPropsOf<typeof FeedListContainer, 'from' | 'showMark' | 'penName'>>}
        dataType="groupHomeworkFeed"
        groupId={groupId}
        userId={activeUserId}
        penName={penName}
        showMark={false}
        pageConfig={{
          listPropName: 'datas',
          location: ListViewLocations.CLASS_WORK_ARTICLE_CELL,
          hideSeperator: true,
          actionSheetOptions: ['设为公开文章', '取消'],
          listCellProps: passThrough('from', 'showMark', 'penName'),
          empty: {
            emptyType: 'EMPTY_CONTRIBUTE',
            desc: '你还没有交过作业哦',
            showEmptyBtn: true,
            emptyBtnText: '提交作业',
            emptyBtnClick: handleSubmitWork,
            emptyBtnStyle: styles.button,
            emptyBtnTextStyle: styles.buttonText,
          },
        }}
      />
      <NavBar title="我的作业" showLeftImage containerStyle={homeworkStyles.bar} />
    </View>
  );
}

const styles = StyleSheet.create({
  button: {width: 220, minHeight: 44, borderRadius: 4, backgroundColor: Colors.mainColor},
  buttonText: {color: Colors.white},
});
