import {Image, StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {TouchButton} from '@/app/components/TouchButton';
import {Categories} from '@/app/constants/AppConfigTables';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DetailsMoreBlack} from '@/app/img';

interface PublishNavBarProps {
  category?: string;
  /** The save status of the draft. */
  title?: string;
  /** The user has drafts. */
  draftEnable?: boolean;
  handleBack: () => void;
  handleOpenDraft: () => void;
  handleShowAction: () => void;
  handlePublish: () => void;
}

export function PublishNavBar({category, title, handleBack, handlePublish, ...rest}: PublishNavBarProps) {
  return (
    <NavBar
      showLeftText
      leftText="取消"
      leftClickEvent={handleBack}
      leftAnalPayload={{code: 90107, event: '写作编辑-取消编辑'}}
      title={title}
      titleStyle={styles.title}
      rightView={
        <View style={styles.right}>
          {category === Categories.ACTIVITY ? <DraftButton {...rest} /> : <MenuButton {...rest} />}
          <TouchButton changeOpacity onPress={() => handlePublish()} style={styles.button}>
            <Text style={[styles.text, styles.publish]}>发布</Text>
          </TouchButton>
        </View>
      }
    />
  );
}

const DraftButton = ({draftEnable, handleOpenDraft}: Pick<PublishNavBarProps, 'draftEnable' | 'handleOpenDraft'>) => (
  <TouchButton
    changeOpacity
    onPress={draftEnable ? () => handleOpenDraft() : undefined}
    analPayload={draftEnable ? {code: 90102, event: '写作编辑-查看文章草稿'} : undefined}
    aria-disabled={!draftEnable}
    style={styles.button}
  >
    <Text style={[styles.text, !draftEnable && styles.disabled]}>草稿</Text>
  </TouchButton>
);

const MenuButton = ({handleShowAction}: Pick<PublishNavBarProps, 'handleShowAction'>) => (
  <TouchButton changeOpacity accessibilityLabel="更多" onPress={() => handleShowAction()} style={styles.button}>
    <Image source={DetailsMoreBlack} />
  </TouchButton>
);

const styles = StyleSheet.create({
  title: {fontSize: Sizes.font13, fontWeight: 'normal', color: Colors.text96},
  right: {flexDirection: 'row', alignItems: 'center', paddingRight: 6},
  button: {minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 8},
  text: {fontSize: Sizes.font16, color: Colors.mainTextColor},
  publish: {color: Colors.mainColor},
  disabled: {color: Colors.textB4},
});
