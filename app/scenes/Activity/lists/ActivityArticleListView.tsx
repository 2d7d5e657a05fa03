import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {DropLabel, DropMenu} from '@/app/components/menus/DropMenu';
import type {SceneProps} from '@/app/router/sceneTable';
import {ActivityArticleList} from './ActivityArticleList';
import {ActivityArticleMenus, type PreviewStatusMenu, type ScoreMenu} from './ActivityArticleMenus';
import {ActivityListLayout} from './ActivityListLayout';

const {ScoreMenus, PreviewStatusMenus} = ActivityArticleMenus;
type MenuType = (typeof ActivityArticleMenus.MenuTypes)[number];

const withText = <Choice extends {name: string}>(menus: readonly Choice[]) =>
  menus.map(menu => ({...menu, text: menu.name}));
const SORTS = withText<ScoreMenu>(ScoreMenus);
const FILTERS = withText<PreviewStatusMenu>(PreviewStatusMenus);

export default function ActivityArticleListView({groupId, title}: SceneProps['ACTIVITY_ARTICLE_LIST']) {
  const [open, setOpen] = useState<MenuType>();
  const [scoreMenu, setScoreMenu] = useState<ScoreMenu>(ScoreMenus[0]);
  const [previewStatus, setPreviewStatus] = useState<PreviewStatusMenu>(PreviewStatusMenus[0]);
  const close = () => setOpen(undefined);
  // while a menu is open, a press on either label closes it
  const toggle = (menu: MenuType) => () => setOpen(open ? undefined : menu);
  return (
    <ActivityListLayout title={title}>
      <View style={styles.labels}>
        <DropLabel text={scoreMenu.name} isOpen={open === 'score'} onPress={toggle('score')} />
        <DropLabel
          text={previewStatus.value === 'all' ? '点评状态' : previewStatus.name}
          isOpen={open === 'previewStatus'}
          onPress={toggle('previewStatus')}
        />
      </View>
      <Divider />
      <View style={styles.list}>
        <ActivityArticleList
          key={previewStatus.value + scoreMenu.value.sortBy}
          rightType="normal"
          groupId={groupId}
          commentMenuValue={previewStatus.value}
          scoreMenuValue={scoreMenu.value}
        />
        {open === 'score' && (
          <DropMenu choices={SORTS} selected={scoreMenu.name} onSelect={setScoreMenu} onClose={close} />
        )}
        {open === 'previewStatus' && (
          <DropMenu choices={FILTERS} selected={previewStatus.name} onSelect={setPreviewStatus} onClose={close} />
        )}
      </View>
    </ActivityListLayout>
  );
}

const styles = StyleSheet.create({
  labels: {flexDirection: 'row', justifyContent: 'space-between'},
  list: {flex: 1},
});
