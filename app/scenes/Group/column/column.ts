import {Colors} from '@/app/constants/Theme';

/** Others may contribute to it, too. */
export const isRecognized = ({status}: {status?: string}) => status === 'recognized';

/** What a press tells of people who came from the find page. */
export const eventFromFind = (comeFrom: string | undefined, event: string) =>
  comeFrom === 'find' ? {event} : undefined;

export const cardShadow = {backgroundColor: Colors.white, boxShadow: '0 0 4px rgba(0, 0, 0, 0.1)'};
