import {useCallback, useEffect, useRef, useState} from 'react';
import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Categories, OperTypes, type PublishChannel, PublishChannelConfig} from '@/app/constants/AppConfigTables';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRightGrey} from '@/app/img';
import {onBackButton} from '@/app/platform/backButton';
import {open, popIfShowing, useScene} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {fetchConfig, getPostFeedTag} from '@/app/services/config';
import type {BoundActions} from '@/packages/common/Container';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {outcome} from '@/packages/common/outcome';
import type {RootState} from '@/packages/common/state';
import {PublishContainer, type PublishProvidedProps} from '@/packages/content/containers/PublishContainer';
import {useSubmit} from '../useSubmit';
import {MustTagCover} from './MustTagCover';
import {MustTagGrid} from './MustTagGrid';
import type {MustTagEntry} from './mustTags';
import {isHaveClassSite} from './PublishTagService';
import {RequiredTagsLoader} from './RequiredTagsLoader';
import {useMustTags} from './useMustTags';

type Own = SceneProps['TAG_MANAGER'];
type Props = Own & Pick<PublishProvidedProps, 'activeUserId'> & {tagList: MustTagEntry[]};

/** This page doesn't offer to publish reprints. */
type OfferedChannel = Exclude<PublishChannel, 'PublishReprint'>;
type Offer = {caption?: string; channels: OfferedChannel[]};

const OFFERS: Record<(typeof OperTypes)[keyof typeof OperTypes], Offer[]> = {
  [OperTypes.CREATE]: [
    {caption: '发布文章，让大家看到你的作品', channels: ['PublishToCommunity', 'PublishToClassSite']},
    {caption: '这是我的小秘密，不给别人看', channels: ['PrivacySave']},
  ],
  [OperTypes.UPDATE]: [{channels: ['SaveModify']}],
};

/**
 * The first publishing step: the author chooses the required tags, and whether to publish the article, hand it in or
 * save it privately.
 */
function TagManagerView(props: Props) {
  const {operType = OperTypes.CREATE, activeUserId: userId, category, handleChangeCategory} = props;
  const scene = useScene();
  const must = useMustTags(props);
  const {isSubmitting, begin, end} = useSubmit();
  const [hasClass, setHasClass] = useState<boolean>();

  /** Whether the user has a class; undefined if the request fails. */
  const fetchHasClass = useCallback(async () => {
    const result = await outcome(isHaveClassSite, {userId});
    const answer: boolean | undefined = result.ok ? result.value.isHaveClass : undefined;
    setHasClass(answer);
    return answer;
  }, [userId]);
  useEffect(() => {
    fetchHasClass();
  }, [fetchHasClass]);

  const back = () => {
    if (must.isShow) return must.closeMustTagCover();
    must.stop();
    handleChangeCategory?.(category || Categories.ORIGINAL);
    popIfShowing(scene.id);
  };
  const latestBack = useRef(back);
  latestBack.current = back;
  useEffect(
    () =>
      onBackButton(() => {
        if (!scene.isShowing()) return false;
        latestBack.current();
        return true;
      }),
    [scene],
  );

  const publish = (isPublic: boolean, privacy?: boolean) => {
    if (!props.handlePublish || !begin()) return;
    props.handlePublish({...must.mustTags(isPublic), privacy, callback: () => void end()});
  };
  const {source, from, feedId, handlePublish} = props;
  const next = {source, from, feedId, operType, handlePublish};
  const publishBy: Record<OfferedChannel, () => void> = {
    PublishToCommunity: () => open('SUBMISSION_MANAGER', {...next, ...must.mustTags(true)}),
    async PublishToClassSite() {
      if (!begin()) return;
      const isMember = hasClass ?? (await fetchHasClass());
      if (!end()) return;
      if (!isMember) return showToast({text: isMember === false ? '还没有加入班级哦' : '网络错误'});
      const {subCategory} = PublishChannelConfig.PublishToClassSite;
      open('HOMEWORK_SUBMISSION_MANAGER', {...next, ...must.mustTags(false), subCategory});
    },
    PrivacySave: () => publish(false, true),
    SaveModify: () => publish(!props.privacy, props.privacy),
  };
  const take = (channel: OfferedChannel) => {
    if (!must.isComplete()) return showToast({text: '请先选择必选标签'});
    if (!isSubmitting) publishBy[channel]();
  };

  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <ScrollView contentContainerStyle={styles.content}>
        <MustTagGrid {...must} />
        {getOwnValue(OFFERS, operType)?.map(({caption, channels}) => (
          <View key={channels[0]}>
            {caption ? <Text style={styles.caption}>{caption}</Text> : <View style={styles.gap} />}
            {channels.map(channel => (
              <ChannelRow key={channel} channel={channel} onPress={() => take(channel)} />
            ))}
          </View>
        ))}
      </ScrollView>
      <NavBar title="标签管理" showLeftImage leftClickEvent={back} />
      {must.isShow && <MustTagCover {...must} />}
      {isSubmitting && <LoadingOverlay />}
    </View>
  );
}

const ChannelRow = ({channel, onPress}: {channel: PublishChannel; onPress: () => void}) => {
  const {icon, name, intro} = PublishChannelConfig[channel];
  return (
    <TouchButton changeUnderlayColor onPress={onPress} buttonStyle={styles.place} style={styles.row}>
      <Image source={icon} />
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        <Text style={styles.intro}>{intro}</Text>
      </View>
      <Image source={ArrowRightGrey} style={styles.arrow} />
    </TouchButton>
  );
};

/** Loads the required tags first if the configuration is missing. */
function TagManager(props: Props & BoundActions<typeof injectedActions>) {
  const [isAsked, setAsked] = useState(false);
  if (isAsked || props.tagList.length) return <TagManagerView {...props} />;
  return <RequiredTagsLoader fetchConfig={props.fetchConfig} onAnswer={() => setAsked(true)} />;
}

const injectedProps = {
  tagList: (state: RootState, {creator}: Own): MustTagEntry[] => getPostFeedTag(state, creator),
};
const injectedActions = {fetchConfig};

const TagManagerScene = (props: Own) => (
  <PublishContainer {...props} component={TagManager} injectedProps={injectedProps} injectedActions={injectedActions} />
);
export default TagManagerScene;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  spacer: {height: NAV_BAR_HEIGHT},
  content: {paddingBottom: PAGE_PADDING_BOTTOM + 20},
  caption: {paddingHorizontal: 15, paddingTop: 18, paddingBottom: 8, fontSize: Sizes.font13, color: Colors.text75},
  gap: {height: 12},
  place: {marginBottom: 1, backgroundColor: Colors.white},
  row: {minHeight: 76, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 15, paddingVertical: 12},
  texts: {flex: 1, gap: 4},
  name: {fontSize: Sizes.font16, fontWeight: 'bold', color: Colors.mainTextColor},
  intro: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.text75},
  arrow: {width: 8, height: 13},
});
