import {setStringAsync} from 'expo-clipboard';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import ActionSheetScene, {type SheetOperation} from '../Overlays/ActionSheetScene';

type OperationProps = SceneProps['COMMENT_OPERATION'];

/** The menu of a comment or review. */
const CommentOperationScene = (props: OperationProps) => (
  <ActiveUserContainer {...props} component={CommentOperation} />
);
export default CommentOperationScene;

type ViewProps = OperationProps & Pick<ActiveUserProvidedProps, 'activeUserId'>;

const CommentOperation = (props: ViewProps) => (
  <ActionSheetScene operations={props.withModify ? ownReviewEntries(props) : entries(props)} />
);

const ownReviewEntries = (props: OperationProps): SheetOperation[] => [
  {text: '修改点评', event: props.onModifyComment},
  {text: '删除点评', color: Colors.Kermes, event: () => askToDelete(props)},
];

function entries({activeUserId, ...props}: ViewProps): SheetOperation[] {
  const {selectedItem = {}, withDetail = true, withDelete, onOpenComment} = props;
  const reply = () => (activeUserId ? onOpenComment?.(selectedItem) : open('LOGIN_VIEW'));
  return [
    ...(withDetail ? [{text: '查看详情', event: () => openDetail(selectedItem)}] : []),
    {text: '回复', event: reply},
    {text: '复制', event: () => copy(selectedItem.content)},
    ...(withDelete ? [{text: '删除', color: Colors.Kermes, event: () => askToDelete(props)}] : []),
  ];
}

/** Opens a comment's page. A reply has no page of its own: the page of the comment that it answers opens. */
function openDetail({id = '', type, parentInfo, notifyPayload, from}: NonNullable<OperationProps['selectedItem']>) {
  const isReply = parentInfo?.type === 'comment';
  const commentType = !isReply && type === 'review' ? 'review' : 'comment';
  open('COMMENT_DETAIL', {id: (isReply && parentInfo.id) || id, commentType, notifyPayload, from});
}

async function copy(text = '') {
  if (await setStringAsync(text)) showToast({text: '内容已复制到剪贴板', type: 'success'});
}

const askToDelete = ({commentType, onDeleteComment}: OperationProps) =>
  showDialog({
    bodyText: commentType === 'review' ? '确认要删除该点评吗？' : '确认要删除该评论吗？',
    onConfirm: () => void onDeleteComment?.(),
  });
