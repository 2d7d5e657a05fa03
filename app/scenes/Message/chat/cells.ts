import {type ComponentType, memo} from 'react';
import {msgTypes} from '@/packages/messaging/MessengerConstants';
import {AudioMessageCell} from './AudioMessageCell';
import {ImageMessageCell} from './ImageMessageCell';
import type {CellProps} from './MessageCell';
import {TextMessageCell} from './TextMessageCell';

export type {CellProps} from './MessageCell';

const TextCell = memo(TextMessageCell);
const cells: {[type: number]: ComponentType<CellProps>} = {
  [msgTypes.MSG_IMAGE]: memo(ImageMessageCell),
  [msgTypes.MSG_AUDIO]: memo(AudioMessageCell),
};

/** The component for a type of message. Types without a component show their text. */
export const cellFor = (type?: number) => cells[type ?? 0] ?? TextCell;
