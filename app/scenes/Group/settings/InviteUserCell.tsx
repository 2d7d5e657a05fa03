import {useState} from 'react';
import {StyleSheet, Text} from 'react-native';
import {PersonRow, profileOpener} from '@/app/cells/people/PersonRow';
import {TaggedName} from '@/app/cells/people/TaggedName';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getClassNo, getGrade, getSchool, OTHER, PARENT} from '@/app/constants/userTypes';
import type {Invitee, Inviting} from './useInviting';

interface InviteUserCellProps extends Inviting {
  person: Invitee;
}

const schoolLine = ({type, detail}: Invitee) =>
  type === OTHER || type === PARENT
    ? ''
    : [getSchool(detail), getGrade(detail), getClassNo(detail)].filter(Boolean).join(' ');

export function InviteUserCell({person, labels, isIn, add}: InviteUserCellProps) {
  const {id, objectId, nickname, type} = person;
  const userId = id || objectId;
  const [isAdded, setAdded] = useState(false);
  const isDone = isAdded || isIn(userId);

  async function press(button: TouchButtonHandle) {
    button.handleLoading(true);
    if (await add(person)) setAdded(true);
    button.handleLoading(false);
  }
  return (
    <PersonRow
      user={person}
      size={50}
      name={<TaggedName nickname={nickname || '没有名字你是要上天吗'} type={type} />}
      line={schoolLine(person)}
      right={
        <TouchButton changeOpacity disabled={isDone} onPress={press} style={[styles.button, isDone && styles.done]}>
          <Text style={[styles.label, isDone && styles.doneLabel]}>{isDone ? labels.done : labels.toDo}</Text>
        </TouchButton>
      }
      onPress={profileOpener(userId)}
      divider="indented"
    />
  );
}

const styles = StyleSheet.create({
  button: {
    minWidth: 64,
    minHeight: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 2,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.text81f0,
  },
  done: {borderColor: Colors.greyEE, backgroundColor: Colors.greyEE},
  label: {fontSize: Sizes.font13, color: Colors.text81f0},
  doneLabel: {color: Colors.text96},
});
