import type {PublishEditor} from '@/app/components/Input/RichTextInput/publishEditor';
import type {Bound} from '@/packages/common/Container';
import {generateUUID} from '@/packages/common/ids';
import type {PublishGiven} from '@/packages/content/containers/PublishContainer';
import type {TextVersion} from '@/packages/content/model/feed/localDrafts';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import type {publishActions} from './publishActions';

type OperType = 'create' | 'update';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    PUBLISH_ARTICLE: PublishArticleProps;
  }
}

export interface PublishArticleProps {
  category?: string;
  /** "homework", or the type of an activity. */
  subCategory?: string;
  tags?: string[];
  /** See `contributionOf`. */
  ctrbTags?: string[];
  /** "update" edits a published article. */
  operType?: string;
  isDraft?: boolean;
  /** The backend has no draft of it. */
  isLocalFeed?: boolean;
  feedId?: string;
  articleId?: string;
  statusId?: string;
  /** The id of the draft that is opened. */
  parentId?: string;
  /** Names the text for life. */
  textId?: string;
  /** The draft and the article that the given text is: see `TextVersion`. */
  savedAt?: string;
  publishedId?: string;
  /** The last change of the given text. */
  updatedAt?: number;
  privacy?: boolean;
  isGlobal?: boolean;
  activityType?: {type?: string; label?: string};
  /** "activitySite" when it is written for an activity, from the activity's page. */
  showAlertType?: string;
  /** That activity. */
  groupId?: string;
  /** "editActivity" when the menu of an activity edits it. */
  source?: string;
  defaultCover?: {url?: string};
  defaultTitle?: string;
  /** From `formatHtml`. */
  defaultContent?: string;
  defaultWordCount?: number;
  feedCreator?: Partial<UserInfoFields>;
  feedCreatorDetail?: object;
  // Openers tell these too; nothing depends on them.
  parentType?: string;
  isActivityPublish?: boolean;
}

type Needed =
  | 'activeUserId'
  | 'activeUserInfo'
  | 'activeUserDetailInfo'
  | 'fetchUserDrafts'
  | 'getFeedLock'
  | 'handleFeedLock'
  | 'resolveConflictDraft'
  | 'updateFeed'
  | 'updateFeedPrivacyStatus';

export interface PublishPageProps
  extends PublishArticleProps,
    Pick<PublishGiven, Needed>,
    Bound<typeof publishActions> {
  draftEnable: boolean;
  onSwitchDraft: (draft: PublishArticleProps) => void;
}

export const DraftStatus = {IDLE: 0, SAVING: 1, SAVED: 2, FAILED: 3, TYPING: 4} as const;

export interface PublishState {
  isSubmitting: boolean;
  isConnected: boolean;
  isLocalFeed: boolean;
  draftStatus?: (typeof DraftStatus)[keyof typeof DraftStatus];
  operType: OperType;
  isDraft: boolean;
  feedId?: string;
  articleId?: string;
  statusId?: string;
  category: string;
}

/** What the operations of the publish page work on. */
export class PublishPage {
  state: PublishState;
  mounted = false;
  /** A publish is under way. */
  isSubmitting = false;
  isLeaving = false;
  publishEditor?: PublishEditor;
  private forEditor: ((editor: PublishEditor) => void)[] = [];
  /** Names the text for life, also before the backend has named it. */
  readonly textId: string;
  readonly writer: string;
  /** What its writer has before him. */
  basis: TextVersion;
  /** Where an article is to go, if that was chosen since the page opened: for a publish that failed, or elsewhere. */
  chosen: Pick<PublishArticleProps, 'tags' | 'ctrbTags'> = {};
  /** Something was typed that the text's draft may not have yet. */
  isTouched = false;

  constructor(
    public props: PublishPageProps,
    readonly sceneId: string,
    private readonly draw: (state: PublishState) => void,
  ) {
    const {feedId, articleId, statusId, isDraft = false, isLocalFeed = false, category = ''} = props;
    const operType = props.operType === 'update' ? 'update' : 'create';
    this.state = {
      isSubmitting: false,
      isConnected: true,
      operType,
      isDraft,
      isLocalFeed,
      feedId,
      articleId,
      statusId,
      category,
    };
    this.textId = props.textId || feedId || generateUUID();
    this.basis = {savedAt: props.savedAt, publishedId: props.publishedId};
    this.writer = props.activeUserId ?? '';
  }

  setState(changes: Partial<PublishState>) {
    this.state = {...this.state, ...changes};
    if (this.mounted) this.draw(this.state);
  }

  /** At once, or when the editor's code has come. */
  withEditor(use: (editor: PublishEditor) => void) {
    if (this.publishEditor) use(this.publishEditor);
    else this.forEditor.push(use);
  }

  hasEditor(editor: PublishEditor) {
    this.publishEditor = editor;
    for (const use of this.forEditor.splice(0)) use(editor);
  }
}
