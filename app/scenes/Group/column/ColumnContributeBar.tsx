import {Image, StyleSheet, Text, View} from 'react-native';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnContribute, EditNot} from '@/app/img';
import {open} from '@/app/router';
import {MessageBoardEntry} from '../blocks/MessageBoardEntry';
import type {GroupPageProps} from '../groupPage';
import {openEditorForGroup} from '../operations/openEditorForGroup';
import {eventIfFromFind, isRecognized} from './column';

export interface ColumnContributeBarProps extends GroupPageProps {}

export function ColumnContributeBar(props: ColumnContributeBarProps) {
  const {site, groupId: id, activeUserId, isSysAdmin, isGroupAdmin, comeFrom} = props;
  const {name, subType, columnType, totalCommentCount} = site;
  const isOpen = isOpenToViewer(props);
  // the page of a column that is tied to a plate ("plateRelative") never offers to contribute
  const showsContribute = (isSysAdmin || isOpen) && columnType !== 'plateRelative';
  return (
    <View style={styles.bar}>
      <View style={showsContribute ? styles.board : styles.rest}>
        <MessageBoardEntry
          msgNum={totalCommentCount}
          parentInfo={{type: 'group', id, subType, name}}
          notifyPayload={{name, groupId: id, groupType: subType}}
          backgroundColor={Colors.mainColor}
          discussionPlaceHolder={showsContribute ? '留言' : '留言板'}
          isGroupAdmin={isGroupAdmin}
          activeUserId={activeUserId}
        />
      </View>
      {showsContribute && (
        <>
          <View style={styles.divider} />
          <TouchButton
            changeOpacity
            customAnalPayload={eventIfFromFind(comeFrom, '发现-专栏-点击投稿按钮')}
            onPress={() => handleToContribute(props)}
            buttonStyle={styles.rest}
            style={styles.contribute}
          >
            <Image source={isOpen ? ColumnContribute : EditNot} />
            <Text style={[styles.text, !isOpen && styles.closed]}>投稿</Text>
          </TouchButton>
        </>
      )}
    </View>
  );
}

const isOpenToViewer = ({site, isGroupAdmin, isGroupOwner}: ColumnContributeBarProps) =>
  isGroupAdmin || isGroupOwner || isRecognized(site);

function handleToContribute(props: ColumnContributeBarProps) {
  if (!props.isUserLogined) return open('LOGIN_VIEW');
  if (!isOpenToViewer(props)) return showToast({text: '该专栏不支持投稿'});
  openActionSheetWith([
    ['选择作品', () => open('GROUP_CONTRIBUTE_VIEW', {...props, title: '投稿到专栏'})],
    [
      '发布文章',
      () => openEditorForGroup(props, {kind: SPECIAL_COLUMN, id: props.groupId, name: props.site.name ?? ''}),
    ],
  ]);
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingBottom: PAGE_PADDING_BOTTOM,
    backgroundColor: Colors.mainColor,
  },
  board: {width: 135},
  rest: {flex: 1},
  divider: {width: 1, height: 25, backgroundColor: Colors.white},
  contribute: {height: 50, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6},
  text: {fontSize: Sizes.font15, color: Colors.white},
  closed: {color: Colors.alphaWhite05},
});
