import {decode} from './frames';
import type {Line} from './line';

/** Whoever reads from now on isn't told how much is left, only his other devices are: no client may lean on that. */
export function leaveReadersUntold(line: Line) {
  const {join} = line;
  line.join = (socket, origin) => {
    let isReading = false;
    const send = (text: string) => void ((isReading && decode(text).cmd === 'unread') || socket.send(text));
    const end = join({...socket, send}, origin);
    const receive = (text: string) => {
      isReading = decode(text).cmd === 'read';
      end.receive(text);
      isReading = false;
    };
    return {...end, receive};
  };
}
