import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {choicesOf, DROP_LABEL_HEIGHT, DropLabel, DropMenu} from '@/app/components/menus/DropMenu';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {identityNames, identityValues, rankNames, rankValues} from '@/app/constants/RankBoardConfig';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {TRANSITION_TIME} from '@/app/router/animationStyle';
import {RankListBody} from './RankListBody';

const menus = {ranking: choicesOf(rankNames), identity: choicesOf(identityNames)};

/** A complete ranking, with menus for the period and, for articles, the kind of author. */
export default function DataListScene({rankData, ...given}: SceneProps['DATA_LIST']) {
  const {type = '', title, period = rankValues[0], periodName = rankNames[rankValues.indexOf(period)]} = rankData;
  const [menuType, setMenuType] = useState<keyof typeof menus>();
  const [rank, setRank] = useState({rankName: periodName, rankValue: period});
  const [identity, setIdentity] = useState({identityName: identityNames[0], identityValue: identityValues[0]});
  const [transitionEnd] = useState(() => new Promise<void>(settle => setTimeout(settle, TRANSITION_TIME)));
  const {rankName, rankValue} = rank;
  const {identityName, identityValue} = identity;

  const label = (menu: keyof typeof menus, text: string) => (
    <DropLabel
      text={text}
      isOpen={menuType === menu}
      onPress={() => setMenuType(menuType === menu ? undefined : menu)}
    />
  );
  function select(index: number) {
    if (menuType === 'ranking') setRank({rankName: rankNames[index], rankValue: rankValues[index]});
    else setIdentity({identityName: identityNames[index], identityValue: identityValues[index]});
  }
  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        {label('ranking', rankName)}
        {type.includes('ARTICLE') && type !== 'RANK_GROUP_ARTICLE' && label('identity', identityName)}
      </View>
      <Divider />
      <RankListBody
        key={`${rankValue} ${identityValue}`}
        {...given}
        rankData={rankData}
        period={rankValue}
        category={identityValue}
        transitionEnd={transitionEnd}
      />
      {menuType && (
        <DropMenu
          top={NAV_BAR_HEIGHT + DROP_LABEL_HEIGHT + StyleSheet.hairlineWidth}
          choices={menus[menuType]}
          selected={menuType === 'ranking' ? rankName : identityName}
          onSelect={(_choice, index) => select(index)}
          onClose={() => setMenuType(undefined)}
        />
      )}
      <NavBar title={title} showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  bar: {flexDirection: 'row', backgroundColor: Colors.white},
});
