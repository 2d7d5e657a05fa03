import type {PublishEditor} from '@/app/components/Input/RichTextInput/publishEditor';
import type {BoundActions} from '@/packages/common/Container';
import {generateUUID} from '@/packages/common/ids';
import type {PublishProvidedProps} from '@/packages/content/containers/PublishContainer';
import type {BaseVersion} from '@/packages/content/model/feed/localDrafts';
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
  /** The groups that show the text or are to show it: see `Contribution`. */
  ctrbTags?: string[];
  /** "update" edits a published article. */
  operType?: string;
  isDraft?: boolean;
  /** The backend has no draft of this text. */
  isLocalFeed?: boolean;
  feedId?: string;
  articleId?: string;
  statusId?: string;
  /** The id of the draft that is opened. It isn't used. */
  parentId?: string;
  /** The text's id on this device; it never changes. */
  textId?: string;
  /**
   * `savedAt` and `publishedId` are the versions of the draft and the article that the text is based on: see
   * `BaseVersion`.
   */
  savedAt?: string;
  publishedId?: string;
  /** When the given text was last changed, in milliseconds. */
  updatedAt?: number;
  privacy?: boolean;
  isGlobal?: boolean;
  activityType?: {type?: string; label?: string};
  /** "activitySite" when the page was opened from an activity's page. */
  showAlertType?: string;
  /** The activity, if `showAlertType` is "activitySite". */
  groupId?: string;
  /** "editActivity" when the page was opened from an activity's menu. */
  source?: string;
  defaultCover?: {url?: string};
  defaultTitle?: string;
  /** HTML from `formatHtml`. */
  defaultContent?: string;
  defaultWordCount?: number;
  feedCreator?: Partial<UserInfoFields>;
  feedCreatorDetail?: object;
  // Some callers pass these too, but they aren't used.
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
    Pick<PublishProvidedProps, Needed>,
    BoundActions<typeof publishActions> {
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

/** The state of a publish page, which its operations share. */
export class PublishPage {
  state: PublishState;
  mounted = false;
  isSubmitting = false;
  isLeaving = false;
  publishEditor?: PublishEditor;
  private waitingForEditor: ((editor: PublishEditor) => void)[] = [];
  /** The text's id on this device; it never changes, and a new text has it before its first save. */
  readonly textId: string;
  readonly writer: string;
  /** The version that the text in the editor is based on. */
  baseVersion: BaseVersion;
  /** Replaces the `tags` and `ctrbTags` of `props` after a publish attempt, or when another device has changed them. */
  chosen: Pick<PublishArticleProps, 'tags' | 'ctrbTags'> = {};
  /** The editor may contain changes that the draft doesn't have yet. */
  isTouched = false;
  /** The browser closes or reloads the page, unless the user cancels that. */
  isEnding = false;

  constructor(
    public props: PublishPageProps,
    readonly sceneId: string,
    private readonly render: (state: PublishState) => void,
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
    this.baseVersion = {savedAt: props.savedAt, publishedId: props.publishedId};
    this.writer = props.activeUserId ?? '';
  }

  setState(changes: Partial<PublishState>) {
    this.state = {...this.state, ...changes};
    if (this.mounted) this.render(this.state);
  }

  /** Calls `use` now, or as soon as the editor has loaded. */
  withEditor(use: (editor: PublishEditor) => void) {
    if (this.publishEditor) use(this.publishEditor);
    else this.waitingForEditor.push(use);
  }

  setEditor(editor: PublishEditor) {
    this.publishEditor = editor;
    for (const use of this.waitingForEditor.splice(0)) use(editor);
  }
}
