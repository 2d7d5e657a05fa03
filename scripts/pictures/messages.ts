import {BLUE, GOLD, GREEN, GREY, ORANGE, ROSE, VIOLET, WHITE} from './palette';
import {box, type Drawing, dot, drawing, icon, oval, stroke, thinIcon} from './shapes';

/** The icon for one kind of notice. */
const notice = (name: string, colour: string): Drawing =>
  drawing(28, 28, box(0, 0, 28, 28, 9, colour), icon(name, 'fill', WHITE, 14, 14, 17));

/** The sound waves of a voice message. While the message plays, pictures with one, two and three waves alternate. */
const voice = (colour: string, count: number, isOwn: boolean): Drawing => {
  const waves = [3, 7, 11].slice(0, count).map((radius, n) => {
    const edge = radius * 0.75;
    return n ? stroke(`M${4 + edge} ${10 - edge}A${radius} ${radius} 0 0 1 ${4 + edge} ${10 + edge}`, colour, 2) : '';
  });
  const content = dot(4, 10, 2.4, colour) + waves.join('');
  return drawing(20, 20, isOwn ? `<g transform="matrix(-1 0 0 1 20 0)">${content}</g>` : content);
};

/** Pictures that only the message scenes show. `draw.ts` writes them next to these scenes. */
export const messages: Record<string, Drawing> = {
  notice_boardcast: notice('megaphone-simple', ORANGE),
  notice_report: notice('flag', ROSE),
  notice_comments: notice('star', GOLD),
  notice_reply: notice('chat-circle-dots', BLUE),
  notice_like: notice('heart', ROSE),
  notice_at: notice('at', VIOLET),
  notice_plate: notice('squares-four', BLUE),
  mine_column: notice('notebook', GREEN),
  notice_class: notice('student', ORANGE),
  notice_activity: notice('trophy', GOLD),
  notice_friend: notice('users', GREEN),
  default_message: drawing(
    180,
    140,
    oval(90, 128, 60, 6, '#eaf0f5'),
    dot(90, 66, 56, ['#e3f1ff', '#f5faff']),
    icon('chats-circle', 'duotone', BLUE, 90, 66, 68),
    icon('star-four', 'fill', GOLD, 150, 30, 12) + icon('star-four', 'fill', '#bfdffd', 28, 44, 10),
  ),
  notice_quote: drawing(14, 14, icon('quotes', 'fill', '#c6d2dc', 7, 7, 14)),
  notify_open: thinIcon('bell', '#384548', 24),
  notify_muted: thinIcon('bell-slash', '#384548', 24),
  chat_photo: thinIcon('image', GREY, 30),
  message_sending: thinIcon('arrow-circle-up', '#b3bcc4', 18),
  message_resend: drawing(23, 23, dot(11.5, 11.5, 11.5, ROSE), icon('arrow-clockwise', 'bold', WHITE, 11.5, 11.5, 14)),
  voice_own_0: voice(WHITE, 3, true),
  voice_own_1: voice(WHITE, 1, true),
  voice_own_2: voice(WHITE, 2, true),
  voice_other_0: voice(GREY, 3, false),
  voice_other_1: voice(GREY, 1, false),
  voice_other_2: voice(GREY, 2, false),
};
