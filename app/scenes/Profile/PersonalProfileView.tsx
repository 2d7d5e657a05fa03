import {type ReactElement, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {CommentBottomView} from '@/app/components/comment/CommentBottomView';
import {CommentInputForm} from '@/app/components/comment/CommentInputForm';
import {HeadedPage, type HeadedPageHandle} from '@/app/components/HeadedPage';
import {PopupMenu} from '@/app/components/menus/PopupMenu';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {useShareResults} from '@/app/components/share/ShareService';
import {TabView} from '@/app/components/tabs/TabView';
import {Colors} from '@/app/constants/Theme';
import {collectStatDatas} from '@/app/services/analytics';
import {useCommenting} from '../Comment/useCommenting';
import {BoutiqueColumns} from './BoutiqueColumns';
import {dropMenus} from './dropMenus';
import {FollowCounts} from './FollowCounts';
import {ProfileAchievementTab} from './ProfileAchievementTab';
import {ProfileBar} from './ProfileBar';
import {ProfileCover, useProfileCover} from './ProfileCover';
import {ProfileHead} from './ProfileHead';
import {ProfileHomeTab, type ProfileHomeTabHandle} from './ProfileHomeTab';
import {ProfileMessageBoard} from './ProfileMessageBoard';
import {ProfileMoreTab} from './ProfileMoreTab';
import {listRegistrar, type ProfileLists, renderListView} from './profileLists';
import type {ProfileProps} from './profileProps';
import {contentTabs, type ProfileTab, tabData, teacherTabs} from './profileTabs';
import {TabContent} from './TabContent';
import {TeacherIntroduction} from './TeacherIntroduction';
import {useProfileDatas} from './useProfileDatas';

const TO_TEACHER = '输入你想对老师说的话…';

export function PersonalProfileView(props: ProfileProps) {
  const {userId, activeUserId, userDetail, certifiedTeacher, defaultPage = 0, activeTab: givenTab} = props;
  const isOwn = userId === activeUserId;
  const tabs: ProfileTab[] = certifiedTeacher ? teacherTabs : tabData;
  // the type of the tapped tab instead of its index: the tabs change if this turns out to be a teacher's profile
  const [chosen, choose] = useState<string>();
  const wanted = chosen === undefined ? (givenTab ?? defaultPage) : tabs.findIndex(({type}) => type === chosen);
  const activeTab = tabs[wanted] ? wanted : 0;
  const [subTab, setSubTab] = useState(Math.min(defaultPage, contentTabs.length - 1));
  const [isShowMenu, showMenu] = useState(false);
  const page = useRef<HeadedPageHandle>(null);
  const home = useRef<ProfileHomeTabHandle>(null);
  const [lists] = useState<ProfileLists>(() => new Map());
  const datas = useProfileDatas(props);
  const isLoaded = !datas.isAwaited && !datas.hasFailed;
  const cover = useProfileCover(props);
  const {commentInput, onOpenComment, onOpenOperation} = useCommenting('commentList', activeUserId);
  useShareResults();

  // biome-ignore lint/correctness/useExhaustiveDependencies: report each visit once
  useEffect(() => {
    collectStatDatas(isOwn ? {} : {code: 50201, event: 'Ta人主页-访问人数'}).catch(() => undefined);
  }, []);

  const show = ({type}: Pick<ProfileTab, 'type'>) => {
    if (tabs[activeTab].type === type) return;
    choose(type);
    // if this turns out to be a teacher's profile, the list is inside the first tab: select it there, too
    const inside = contentTabs.findIndex(tab => tab.type === type);
    if (inside >= 0) setSubTab(inside);
    page.current?.showTabs();
  };
  const loadMore = () => {
    const {type} = tabs[activeTab];
    lists.get(type === 'home' ? (home.current?.shownType ?? '') : type)?.onLoadMoreDatas();
  };
  const content = (tab: ProfileTab): ReactElement => {
    switch (tab.type) {
      case 'home':
        return <ProfileHomeTab ref={home} page={props} lists={lists} activeTab={subTab} onChange={setSubTab} />;
      case 'ache':
        return <ProfileAchievementTab page={props} userDetailCount={datas.userDetailCount} />;
      case 'impression': {
        const getListRef = listRegistrar(lists, tab.type);
        return (
          <ProfileMessageBoard
            page={props}
            getListRef={getListRef}
            onOpenComment={onOpenComment}
            onOpenOperation={onOpenOperation}
          />
        );
      }
      case 'more':
        return <ProfileMoreTab {...props} isLoaded={isLoaded} />;
      default:
        return renderListView(props, lists, tab);
    }
  };
  const user = {id: userId, type: 'user'} as const;

  return (
    <View style={styles.page}>
      <HeadedPage
        ref={page}
        headHeight={PAGE_WIDTH}
        picture={<ProfileCover uri={cover.picture} certifiedTeacher={certifiedTeacher} />}
        head={<ProfileHead page={props} isOwn={isOwn} datas={datas} onPickCover={cover.change} />}
        belowHead={
          <>
            {certifiedTeacher ? (
              <>
                <TeacherIntroduction
                  text={userDetail?.personalSign}
                  isLoaded={isLoaded}
                  onCollapse={() => page.current?.scrollTo(10)}
                />
                <BoutiqueColumns columns={datas.boutiqueColumns} />
              </>
            ) : (
              <FollowCounts page={props} datas={datas} />
            )}
            <View style={styles.gap} />
          </>
        }
        onEndReached={loadMore}
        renderBar={place => (
          <ProfileBar
            place={place}
            title={datas.isKnown ? props.userInfo?.nickname : undefined}
            isBare={props.hideLeftArrow}
            tabs={tabs}
            activeTab={activeTab}
            onTab={show}
            subTab={tabs[activeTab].type === 'home' ? subTab : undefined}
            onSubTab={setSubTab}
            onMenu={() => showMenu(!isShowMenu)}
          />
        )}
      >
        <TabView
          key={certifiedTeacher ? 'teacher' : 'other'}
          tabType="person"
          defaultPage={activeTab}
          activeTab={activeTab}
          underLine={styles.underLine}
          onTabClicked={tab => show(tab as ProfileTab)}
        >
          {tabs.map(tab => (
            <TabContent key={tab.type} tabLabel={tab.text} listType={tab.type} analPayload={tab.analPayload}>
              {content(tab)}
            </TabContent>
          ))}
        </TabView>
      </HeadedPage>
      {tabs[activeTab].type === 'impression' && (
        <CommentBottomView
          parentInfo={user}
          notifyPayload={user}
          placeholder={TO_TEACHER}
          onOpenCommentInput={onOpenComment}
        />
      )}
      {certifiedTeacher && (
        <CommentInputForm ref={commentInput} publishComment={props.publishComment} placeholder={TO_TEACHER} />
      )}
      <PopupMenu isShow={isShowMenu} menus={dropMenus(props)} onClose={() => showMenu(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  gap: {height: 10, backgroundColor: Colors.bgColor},
  underLine: {width: 40},
});
