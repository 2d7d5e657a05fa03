import DraftCell from '@/app/cells/article/DraftCell';
import {TextPictures, valueOfDraft} from '@/app/components/Input/RichTextInput/TextPictures';
import {UnsentTextSender} from '@/app/listeners/UnsentTextSender';
import {openAlbum, SQUARE_PICTURE_OPTIONS} from '@/app/platform/imagePicker';
import {editPublished} from '@/app/scenes/Common/editPublished';
import {publishActions} from '@/app/scenes/Publish/page/publishActions';
import type {PublishArticleProps, PublishPageProps} from '@/app/scenes/Publish/page/publishPage';
import {usePublishPage as drawPage} from '@/app/scenes/Publish/page/usePublishPage';
import {purgeCacheData} from '@/app/services/currentStore';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {LocalStorage} from '@/app/services/LocalStorage';
import {startApp} from '@/app/start';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import * as ContentActions from '@/packages/content/actions';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {activeUserAndToken, activeUserId} from '@/packages/user/selectors/session';

// Everything that the random test calls in the app. This file is bundled, and evaluated again for each run.

type Row = ReturnType<typeof getUserFeedDrafts>[number];

/** Starts the app; returns what an author can do and see. */
export function startRun() {
  const store = startApp();
  new UnsentTextSender(store);
  const {dispatch, getState} = store;
  const actions: any = Object.fromEntries(
    Object.entries({...ContentActions, ...publishActions}).map(([name, create]) => [
      name,
      bindActionCreator(create as any, dispatch),
    ]),
  );
  const writer = () => activeUserId(getState()) ?? '';

  return {
    /** The id of the signed-in user. */
    signedIn() {
      const {activeUser, token} = activeUserAndToken(getState());
      return token ? activeUser : undefined;
    },
    signIn: (token: string) => dispatch(loginWithSessionToken({token})),
    signOut: () => dispatch(logOut()),
    /** Like "清理缓存" in the settings. */
    clearCache() {
      purgeCacheData();
      LocalStorage.clearAllData();
      return dispatch(logOut());
    },

    /** The rows of the list of drafts. */
    drafts: () => getUserFeedDrafts(getState(), writer()) as Row[],
    askDrafts: () => outcome(actions.fetchUserDrafts, {userId: writer(), pagingMode: 'pageLoad'}),
    /** A tap on a row opens the draft, a long press offers to delete it. */
    pressDraft(row: Row, isLong = false, onSwitchDraft?: (draft: object) => void) {
      const {deleteDraft, resolveConflictDraft} = actions;
      const showActionSheet = (choose: (index: number) => void) => choose(0);
      const operations = {deleteDraft, resolveConflictDraft, showActionSheet, onSwitchDraft};
      const {onPress, onLongPress} = buttonIn((DraftCell as any)({...row, operations, passedProps: {}}));
      (isLong ? onLongPress : onPress)();
    },

    /** Fetches an article as its page does. `editArticle` does what "编辑文章" does in the page's menu. */
    askArticle: (feedId: string) => outcome(actions.fetchFeedContent, {feedId}),
    editArticle: (feedId: string) => editPublished(feedId),

    /** Like the article's menu: an article with comments is emptied instead of deleted. */
    deleteArticle: (feedId: string, hasComments: boolean) =>
      hasComments
        ? outcome(actions.deleteFeed, {feedId, active: 2})
        : outcome(actions.destroyFeed, {feedId, creatorId: writer()}),
    /** The HTML that a reader copies from an article with this picture. */
    copiedPicture: (address: string) => formatHtml(`<img src="${address}">`),

    /** The page with its editor, as `open('PUBLISH_ARTICLE', props)` shows it. */
    writingPage(props: PublishArticleProps, onSwitchDraft: (draft: object) => void) {
      const given = {...actions, activeUserId: writer(), draftEnable: true, onSwitchDraft, ...props};
      const {operations, refCallback} = drawPage(given as PublishPageProps);
      let {tags} = props;
      const {defaultCover: cover, defaultTitle: title, defaultContent: content} = props;
      const value = {...valueOfDraft({cover, title, content}), wordCount: props.defaultWordCount ?? 100};
      const pictures = new TextPictures({
        value: () => value,
        onChange: operations.onInputEditing,
        sendPicture: () => undefined,
        showCover: () => undefined,
        insert: address => {
          value.content += `<img src="${address}">`;
        },
      });
      pictures.show();
      refCallback({
        publishValue: value,
        hideKeyboard: () => undefined,
        uploadPictures: () => pictures.upload(),
        insertPicture: (address, place) => pictures.take(address, place),
      });
      return {
        text: () => ({...value, cover: value.cover.url || value.cover.localPath, tags}),
        write(title: string, content: string) {
          Object.assign(value, {title, content});
          operations.onInputEditing(content);
        },
        /** The app may end while the album is open. */
        async addPicture(isCover: boolean) {
          operations.setAwaitedPicture(isCover ? 'cover' : 'text');
          const image = await openAlbum(SQUARE_PICTURE_OPTIONS);
          operations.setAwaitedPicture();
          if (image) await pictures.add(image, isCover);
        },
        /** Opens the page `TAG_MANAGER`, whose `handlePublish` then publishes the text. */
        publish: operations.handleClickPublish,
        /** Stores the tags that the author chose on `TAG_MANAGER`, so that `text` returns them. */
        choose(chosen: string[]) {
          tags = chosen;
        },
        back: operations.handleClickBack,
        openDrafts: operations.enterToDraftListPage,
      };
    },
  };
}

export type RunningApp = ReturnType<typeof startRun>;
export type WritingPage = ReturnType<RunningApp['writingPage']>;

/** The props of the first button in a cell. */
function buttonIn(element: any): any {
  if (Array.isArray(element)) return element.map(buttonIn).find(Boolean);
  if (element?.props?.onLongPress) return element.props;
  return element?.props && buttonIn(element.props.children);
}
