import {useRef} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageContentProps} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {NavBar} from '@/app/components/NavBar';
import {PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRightGrey} from '@/app/img';
import type {SceneProps} from '@/app/router/sceneTable';
import {CorpusListContainer} from '@/packages/content/containers/CorpusListContainer';
import {openNoticeEditor} from '../../ClassSite/notices/openNoticeEditor';
import {homeworkStyles} from './homeworkStyles';

/** Sets homework for a class: with a notice, or with a homework set that collects the articles. */
export default function AssignmentView(props: SceneProps['ASSIGNMENT_VIEW']) {
  const {groupId, group, isGroupAdmin, isGroupOwner, isSysAdmin, from, handleAddCorpus} = props;
  const list = useRef<RefreshListViewHandle>(null);

  const openNotice = () => openNoticeEditor(groupId, group?.name);
  return (
    <View style={homeworkStyles.page}>
      <RefreshScrollView
        disableRefreshControl
        onEndReached={() => list.current?.onLoadMoreDatas()}
        contentContainerStyle={styles.content}
      >
        <Text style={styles.heading}>你可以通过以下方式布置作业</Text>
        <Way title="发布作业通知" text="发文告知该班级成员作业的要求" onPress={openNotice} />
        <Way title="创建命题作业集" text="便于整理学生文章和查看交作业情况" onPress={() => handleAddCorpus?.()} />
        <CorpusListContainer
          component={Sets}
          parentId={groupId}
          parentType="group"
          group={group}
          isGroupAdmin={isGroupAdmin}
          isGroupOwner={isGroupOwner}
          isSysAdmin={isSysAdmin}
          from={from}
          manuallyLoadMore
          scrollEnabled={false}
          getListRef={(attached: RefreshListViewHandle | null) => {
            list.current = attached;
          }}
          pageConfig={{
            listPropName: 'datas',
            location: ListViewLocations.CORPUS_LIST,
            hideSeperator: true,
            disableRefreshControl: true,
            keepEmpty: true,
            loadingStyle: styles.loading,
            listCellProps: passThrough('from', 'group', 'isGroupAdmin', 'isSysAdmin', 'isGroupOwner'),
          }}
        />
      </RefreshScrollView>
      <NavBar title="作业布置" showLeftImage containerStyle={homeworkStyles.bar} />
    </View>
  );
}

type SetList = ListPropsOf<
  typeof CorpusListContainer,
  'from' | 'group' | 'isGroupAdmin' | 'isSysAdmin' | 'isGroupOwner'
>;

function Sets(props: PageContentProps<SetList>) {
  const haveCorpus = props.datas.length > 0;
  return (
    <>
      {haveCorpus ? <Text style={styles.heading}>以下是该班级已有的命题作业集</Text> : <View style={styles.gap} />}
      <PageContent<SetList> {...props} />
    </>
  );
}

interface WayProps {
  title: string;
  text: string;
  onPress: () => void;
}

const Way = ({title, text, onPress}: WayProps) => (
  <TouchButton changeOpacity onPress={onPress} buttonStyle={styles.card} style={styles.row}>
    <View style={styles.texts}>
      <Text style={styles.title}>{title}</Text>
      <Text style={styles.text}>{text}</Text>
    </View>
    <Image source={ArrowRightGrey} />
  </TouchButton>
);

const styles = StyleSheet.create({
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  heading: {marginTop: 18, marginHorizontal: 15, fontSize: Sizes.font13, lineHeight: 18, color: Colors.text75},
  card: {width: PAGE_WIDTH - 30, alignSelf: 'center', marginTop: 12, borderRadius: 4, backgroundColor: Colors.white},
  row: {minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 15},
  texts: {flex: 1, gap: 4},
  title: {fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text96},
  gap: {height: 12},
  loading: {height: 120},
});
