import {useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {PopupMenu} from '@/app/components/menus/PopupMenu';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {ColumnComment} from '@/app/img';
import {openAddCorpus} from '../../Corpus/sets/openAddCorpus';
import {GroupHeaderView} from '../blocks/GroupHeaderView';
import {GroupIntroView} from '../blocks/GroupIntroView';
import {GroupMemberCell} from '../blocks/GroupMemberCell';
import {MessageBoardEntry} from '../blocks/MessageBoardEntry';
import {PlateIntroView} from '../blocks/PlateIntroView';
import type {GroupPageProps} from '../groupPage';
import {GroupOperationBar, type GroupOperationBarHandle} from '../operations/GroupOperationBar';
import {ClassSiteDetailPage} from './ClassSiteDetailPage';
import {GroupFrame} from './GroupFrame';
import {GroupNavBar, type GroupNavBarHandle} from './GroupNavBar';
import {useClassMenus} from './useClassMenus';

const config = ClassSiteDetailPage.pageConfig();
const JOIN_HEIGHT = 40;

/** The page of classes, and of all other groups except columns. */
export function GroupDetailView(props: GroupPageProps) {
  const {groupId, groupType, site, activeUserId, isGroupAdmin, isSysAdmin, isGroupMember} = props;
  const [isShowMenu, showMenu] = useState(false);
  const {menus, isPreparing} = useClassMenus(props);
  const bar = useRef<GroupNavBarHandle>(null);
  const join = useRef<GroupOperationBarHandle>(null);
  const joinTop = useRef(Number.POSITIVE_INFINITY);
  const [loadedFor, setLoadedFor] = useState<{id?: string}>();

  const isPlate = groupType === 'plate';
  const isOutside = !isSysAdmin && !isGroupMember;
  // a class that was loaded as part of a list has no members in the store: even its owner would be asked to join
  const isMembershipKnown =
    isGroupMember || groupType !== 'classSite' || (loadedFor !== undefined && loadedFor.id === activeUserId);
  const mayJoin = groupType === 'classSite' && isOutside && isMembershipKnown;
  const mayManage = groupType === 'classSite' ? !isOutside : isSysAdmin || (isGroupMember && isGroupAdmin);
  const id = groupId;
  const name = site.name ?? '';
  const subType = site.subType ?? '';

  return (
    <View style={styles.page}>
      <GroupFrame
        page={props}
        operations={ClassSiteDetailPage}
        groundColor={isPlate ? undefined : Colors.bgClassColor}
        onScrollY={y => bar.current?.follow(y > joinTop.current)}
        onRefresh={() => join.current?.refreshDatas()}
        onDetail={id => setLoadedFor({id})}
        head={
          isPlate ? (
            <PlateIntroView {...props} />
          ) : (
            <>
              <View style={styles.head}>
                <View
                  onLayout={({nativeEvent}) => {
                    joinTop.current = nativeEvent.layout.height + JOIN_HEIGHT;
                  }}
                >
                  <GroupHeaderView {...props} group={site} groupConfig={config} />
                  <GroupIntroView group={site} />
                  <Divider />
                  <GroupMemberCell {...props} />
                  {isGroupMember && <Divider />}
                </View>
                {isMembershipKnown ? (
                  <GroupOperationBar
                    ref={join}
                    {...props}
                    group={site}
                    handleAddCorpus={() => openAddCorpus(groupId)}
                  />
                ) : (
                  <View style={styles.unknown} />
                )}
              </View>
              <View style={styles.gap} />
            </>
          )
        }
        foot={
          <MessageBoardEntry
            msgNum={site.totalCommentCount}
            parentInfo={{type: 'group', id, subType, name}}
            notifyPayload={{name, groupId, groupType: subType}}
            {...config.bottomDiscussParams}
            isGroupAdmin={isGroupAdmin}
            activeUserId={activeUserId}
            icon={ColumnComment}
            textStyle={styles.board}
            discussionStyle={styles.foot}
            analPayload={config.analyticeData}
            from={config.from}
          />
        }
        bar={
          !isPlate && (
            <GroupNavBar
              ref={bar}
              title="班级详情"
              containerStyle={styles.bar}
              onJoin={mayJoin ? () => join.current?.handleChooseClassJoinOperation() : undefined}
              onMenu={mayManage ? () => showMenu(true) : undefined}
            />
          )
        }
      />
      <PopupMenu isShow={isShowMenu} menus={menus} onClose={() => showMenu(false)} />
      {isPreparing && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1},
  board: {color: Colors.mainTextColor},
  foot: {paddingBottom: PAGE_PADDING_BOTTOM},
  head: {backgroundColor: Colors.white},
  // the height of `GroupMemberCell`, its divider and `GroupOperationBar` for a member
  unknown: {height: 155},
  gap: {height: 12, backgroundColor: Colors.bgColor},
  bar: {backgroundColor: Colors.bgClassColor},
});
