import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {DROP_LABEL_HEIGHT, DropLabel, DropMenu} from '@/app/components/menus/DropMenu';
import {FollowedGroupList} from './FollowedGroupList';

const choices = [
  {text: '全部专栏', dataType: 'followedGroups'},
  {text: '我加入的', dataType: 'typedUserGroups'},
  {text: '我关注的', dataType: 'followedGroups'},
] as const;

interface FollowedGroupTabsProps {
  userId?: string;
  activeUserId?: string;
  isShown: boolean;
}

/** The columns that a user follows. On his own page he can also list the columns that he owns or edits. */
export function FollowedGroupTabs({userId, activeUserId, isShown}: FollowedGroupTabsProps) {
  const [selectedMenu, select] = useState<(typeof choices)[number]>(choices[0]);
  const [isShowMenu, showMenu] = useState(false);
  if (isShowMenu && !isShown) showMenu(false);
  const isOwn = Boolean(userId) && userId === activeUserId;
  const {text, dataType} = isOwn ? selectedMenu : choices[0];
  return (
    <View style={styles.pane}>
      {isOwn && (
        <>
          <DropLabel text={text} isOpen={isShowMenu} onPress={() => showMenu(!isShowMenu)} />
          <Divider />
        </>
      )}
      <FollowedGroupList
        key={`${dataType}_${activeUserId}`}
        dataType={dataType}
        userId={userId}
        activeUserId={activeUserId}
      />
      {isShowMenu && (
        <DropMenu
          top={DROP_LABEL_HEIGHT}
          choices={choices}
          selected={text}
          onSelect={select}
          onClose={() => showMenu(false)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({pane: {flex: 1}});
