import {decode} from './frames';
import type {RealtimeServer} from './realtimeServer';

/** Stops sending unread counts to a device after its own read marks: clients must not depend on them. */
export function suppressUnreadAfterRead(realtime: RealtimeServer) {
  const {connect} = realtime;
  realtime.connect = (socket, origin) => {
    let isReading = false;
    const send = (text: string) => void ((isReading && decode(text).cmd === 'unread') || socket.send(text));
    const end = connect({...socket, send}, origin);
    const receive = (text: string) => {
      isReading = decode(text).cmd === 'read';
      end.receive(text);
      isReading = false;
    };
    return {...end, receive};
  };
}
