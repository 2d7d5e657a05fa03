import {Colors} from '@/app/constants/Theme';
import {collectStatDatas} from '@/app/services/analytics';

/** Whether a column accepts contributions from users who aren't its editors. */
export const isRecognized = ({status}: {status?: string}) => status === 'recognized';

/** The analytics event of a tap, only for users who came from the find page. */
export const eventIfFromFind = (comeFrom: string | undefined, event: string) =>
  comeFrom === 'find' ? {event} : undefined;

export function trackIfFromFind(comeFrom: string | undefined, event: string) {
  const pressed = eventIfFromFind(comeFrom, event);
  if (pressed) collectStatDatas(pressed);
}

export const cardShadow = {backgroundColor: Colors.white, boxShadow: '0 0 4px rgba(0, 0, 0, 0.1)'};
