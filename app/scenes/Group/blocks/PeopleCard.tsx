import {Image, StyleSheet, Text, View} from 'react-native';
import type {Author} from '@/app/cells/parts/AuthorView';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MemberMore} from '@/app/img';
import {cardShadow} from '../column/column';

interface PeopleCardProps {
  people: Author[];
  text: string;
  radius: number;
  onPress: () => void;
}

const SHOWN = 5;

export const PeopleCard = ({people, text, radius, onPress}: PeopleCardProps) => (
  <TouchButton
    changeOpacity
    onPress={onPress}
    buttonStyle={styles.button}
    style={[styles.card, {borderRadius: radius}]}
  >
    <View style={styles.people}>
      {people.slice(0, SHOWN).map(person => (
        <View key={person.id} style={styles.frame}>
          <RoundAvatar person={person} size={30} />
        </View>
      ))}
    </View>
    <View style={styles.more}>
      <Text style={styles.text}>{text}</Text>
      <Image source={MemberMore} />
    </View>
  </TouchButton>
);

const FRAME = 32;
const STEP = 26;

const styles = StyleSheet.create({
  button: {paddingTop: 8, paddingHorizontal: 15, backgroundColor: Colors.white},
  card: {
    height: 62,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 18,
    ...cardShadow,
  },
  people: {flexDirection: 'row'},
  frame: {
    width: FRAME,
    height: FRAME,
    marginRight: STEP - FRAME,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 2,
    borderRadius: FRAME / 2,
    borderColor: Colors.white,
    backgroundColor: Colors.white,
  },
  more: {flexDirection: 'row', alignItems: 'center', gap: 6},
  text: {fontSize: Sizes.font12, color: Colors.text75},
});
