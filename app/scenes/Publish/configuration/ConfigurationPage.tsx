import {type ReactNode, useRef, useState} from 'react';
import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {Divider} from '@/app/components/Divider';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import {TouchButton} from '@/app/components/TouchButton';
import {ConfigurationConfig} from '@/app/constants/AppConfigTables';
import {Colors, Sizes} from '@/app/constants/Theme';
import {CheckOff, CheckOn} from '@/app/img';
import {popIfShowing, useScene} from '@/app/router';
import type {ManagedTarget, PublishConfiguration} from '@/packages/common/contract/publishTags';
import {outcome} from '@/packages/common/outcome';
import {isSameGroup, withoutDuplicates} from '../contributions';
import {fetchPublishConfiguration} from '../tags/PublishTagService';
import {useSubmit} from '../useSubmit';
import type {ConfigurationProps, ConfigurationProvidedProps} from './configurationProps';

type Kind = 'activity' | 'notice';
type GroupKind = 'plate' | 'column' | 'campus' | 'classSite';

const LOOKS = {
  activity: {
    title: '活动配置',
    question: '哪里可以看到这个活动？',
    everywhere: ConfigurationConfig.globalActivity,
    groupKinds: ['plate', 'column', 'campus', 'classSite'],
  },
  notice: {
    title: '通知配置',
    question: '哪里可以看到这个通知？',
    everywhere: ConfigurationConfig.globalNotice,
    groupKinds: ['plate', 'column', 'classSite', 'campus'],
  },
} satisfies Record<Kind, {groupKinds: GroupKind[]; [name: string]: unknown}>;

interface ConfigurationPageProps extends ConfigurationProps, ConfigurationProvidedProps {
  kind: Kind;
  /** The entries of `ctrbTags` that are selected when the page opens. */
  presets: string[];
  header?: ReactNode;
  onConfiguration?: (configuration: PublishConfiguration) => void;
  /** Set while a choice in `header` is missing: "完成" then only shows this text as a toast. */
  missing?: string;
  subCategory?: string;
}

/** Selects the groups in which an activity or a notice is shown. */
export function ConfigurationPage(props: ConfigurationPageProps) {
  const {kind, presets, activeUserId: userId, isGlobal: isGlobalAlready = false, ctrbTags: fixedTags = []} = props;
  const look = LOOKS[kind];
  const [isGlobal, setGlobal] = useState(isGlobalAlready);
  const [ctrbTags, setCtrbTags] = useState(() => withoutDuplicates(presets));
  const [datas, setDatas] = useState<PublishConfiguration>();
  const {state, reload} = useFirstLoad(
    fetchPublishConfiguration,
    {type: kind, userId},
    (answer: PublishConfiguration) => {
      setDatas(answer);
      props.onConfiguration?.(answer);
    },
  );
  const isLoading = state === 'loading';
  const {isSubmitting, submit} = useConfigurationSubmit(props, isGlobal, ctrbTags);

  const refuse = () => showToast({text: '不可取消已选择范围'});
  const isIn = (tags: string[], tag: string) => tags.some(other => isSameGroup(other, tag));
  const toggle = (tag: string) => {
    if (!isIn(ctrbTags, tag)) setCtrbTags([...ctrbTags, tag]);
    else if (isIn(fixedTags, tag)) refuse();
    else setCtrbTags(ctrbTags.filter(chosen => !isSameGroup(chosen, tag)));
  };

  const targetsOf = (groupKind: GroupKind): ManagedTarget[] => datas?.[`${groupKind}List`] ?? [];
  const isEmpty =
    datas && !props.havePostActivityIntoAllPagePerm && !look.groupKinds.some(groupKind => targetsOf(groupKind).length);
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <ScrollView contentContainerStyle={styles.content}>
        {props.header}
        <Text style={styles.question}>{look.question}</Text>
        <Divider />
        {isLoading && <LoadingView style={styles.loading} />}
        {!isLoading && props.havePostActivityIntoAllPagePerm && (
          <Section {...look.everywhere}>
            <TargetRow
              name={look.everywhere.data.name}
              isChosen={isGlobal}
              onPress={() => (isGlobalAlready ? refuse() : setGlobal(!isGlobal))}
            />
          </Section>
        )}
        {!isLoading &&
          look.groupKinds.map(groupKind => {
            const targets = targetsOf(groupKind);
            return (
              targets.length > 0 && (
                <Section key={groupKind} {...ConfigurationConfig[groupKind]}>
                  {targets.map(({name, ctrbTag}) => (
                    <TargetRow
                      key={ctrbTag}
                      name={name}
                      isChosen={isIn(ctrbTags, ctrbTag)}
                      onPress={() => toggle(ctrbTag)}
                    />
                  ))}
                </Section>
              )
            );
          })}
        {isEmpty && <EmptyView />}
        {state === 'failed' && <LoadFailedView reload={reload} />}
      </ScrollView>
      <NavBar title={look.title} showLeftImage showRightText rightText="完成" rightClickEvent={submit} />
      {isSubmitting && <LoadingOverlay />}
    </View>
  );
}

function useConfigurationSubmit(props: ConfigurationPageProps, isGlobal: boolean, ctrbTags: string[]) {
  const {source, feedId = '', missing, subCategory, handlePublish, successCallback, failCallback} = props;
  const scene = useScene();
  const {isSubmitting, begin, end} = useSubmit();
  const knownTags = useRef([props.ctrbTags ?? []]);

  const changeScope = async () => {
    knownTags.current = [...knownTags.current, ctrbTags];
    const asked = {isGlobal, ctrbTags, knownTags: knownTags.current, feedId};
    const result = await outcome(props.updateFeedTags, asked);
    if (!end()) return;
    if (!result.ok) return failCallback ? failCallback() : showToast({text: failureText(result.error, '投稿失败！')});
    if (successCallback) return successCallback();
    showToast({text: '投稿成功！', type: 'success'});
    popIfShowing(scene.id);
  };

  const submit = () => {
    if (missing) return showToast({text: missing});
    if (!isGlobal && !ctrbTags.length) return showToast({text: '必须勾选一项才可以发布哟！'});
    if (!begin()) return;
    if (source === 'submissionManager') changeScope();
    else if (!handlePublish) end();
    else {
      const params = {isGlobal, ctrbTags, privacy: false, ...(subCategory && {subCategory})};
      handlePublish({...params, callback: () => void end()});
    }
  };
  return {isSubmitting, submit};
}

const Section = ({icon, title, children}: {icon: number | object; title: string; children: ReactNode}) => (
  <View style={styles.section}>
    <SectionTitleBar icon={icon} title={title} showMore={false} hideDivider containerStyle={styles.heading} />
    {children}
  </View>
);

const TargetRow = ({name, isChosen, onPress}: {name: string; isChosen: boolean; onPress: () => void}) => (
  <TouchButton
    changeOpacity
    accessibilityRole="checkbox"
    aria-checked={isChosen}
    onPress={onPress}
    style={[styles.row, isChosen && styles.chosen]}
  >
    <Text numberOfLines={2} style={styles.name}>
      {name}
    </Text>
    <Image source={isChosen ? CheckOn : CheckOff} />
  </TouchButton>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  spacer: {height: NAV_BAR_HEIGHT},
  content: {paddingBottom: PAGE_PADDING_BOTTOM + 20},
  question: {
    paddingHorizontal: 15,
    paddingTop: 18,
    paddingBottom: 12,
    fontSize: Sizes.font16,
    fontWeight: 'bold',
    color: Colors.mainTextColor,
  },
  loading: {height: 200},
  section: {gap: 8, paddingHorizontal: 15, paddingBottom: 8},
  heading: {paddingLeft: 0},
  row: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: Colors.trans,
    backgroundColor: Colors.greyF8,
  },
  chosen: {borderColor: Colors.blueCA, backgroundColor: Colors.blueF5},
  name: {flexShrink: 1, fontSize: Sizes.font15, color: Colors.mainTextColor},
});
