import type {SceneProps} from '@/app/router';
import {ConvDetailContainer} from '@/packages/messaging/containers/messageContainers';
import {ChatDetailView} from './ChatDetailView';

const ChatDetailWrapper = (props: SceneProps['CHAT_DETAIL']) => (
  <ConvDetailContainer {...props} component={ChatDetailView} />
);
export default ChatDetailWrapper;
