import {accountFunctions} from './accounts';
import {activityFunctions} from './activities';
import {appFunctions} from './app';
import {applyFunctions} from './applies';
import {broadcastFunctions} from './broadcasts';
import {campusFunctions} from './campuses';
import {commentListFunctions} from './commentLists';
import {commentFunctions} from './comments';
import {contentListFunctions} from './contentLists';
import {contributionFunctions} from './contributions';
import {corpusFunctions} from './corpora';
import {dailyFunctions} from './dailies';
import {discoveryPageFunctions} from './discoveryPage';
import {editorRoleFunctions} from './editorRoles';
import {educationFunctions} from './education';
import {feedListFunctions} from './feedLists';
import {feedManagementFunctions} from './feedManagement';
import {feedReactionFunctions} from './feedReactions';
import {feedReadingFunctions} from './feedReading';
import {feedSearchFunctions} from './feedSearches';
import {followFunctions} from './follows';
import {groupListFunctions} from './groupLists';
import {groupMakingFunctions} from './groupMaking';
import {groupNoticeFunctions} from './groupNotices';
import {groupPeopleFunctions} from './groupPeople';
import {groupFunctions} from './groups';
import type {AllHandlers} from './handlers';
import {homeworkFunctions} from './homework';
import {inviteFunctions} from './invites';
import {markFunctions} from './marks';
import {messagingFunctions} from './messaging';
import {pointFunctions} from './points';
import {profileFunctions} from './profiles';
import {publishingFunctions} from './publishing';
import {publishTagFunctions} from './publishTags';
import {recommendationFunctions} from './recommendations';
import {reviewWritingFunctions} from './reviewWriting';
import {schoolPageFunctions} from './schoolPages';
import {schoolFunctions} from './schools';
import {teacherFunctions} from './teachers';
import {termStarFunctions} from './termStars';
import {timelineFunctions} from './timelines';
import {userCommentFunctions} from './userComments';
import {userSearchFunctions} from './userSearches';
import {userFunctions} from './users';
import {walletFunctions} from './wallet';

/** The type makes the compiler report each cloud function of the contract that has no handler. */
export const functions: AllHandlers = {
  ...accountFunctions,
  ...activityFunctions,
  ...appFunctions,
  ...applyFunctions,
  ...campusFunctions,
  ...commentFunctions,
  ...corpusFunctions,
  ...dailyFunctions,
  ...commentListFunctions,
  ...contributionFunctions,
  ...broadcastFunctions,
  ...contentListFunctions,
  ...editorRoleFunctions,
  ...educationFunctions,
  ...feedManagementFunctions,
  ...feedListFunctions,
  ...feedReactionFunctions,
  ...feedReadingFunctions,
  ...feedSearchFunctions,
  ...discoveryPageFunctions,
  ...followFunctions,
  ...groupFunctions,
  ...groupListFunctions,
  ...homeworkFunctions,
  ...groupMakingFunctions,
  ...groupPeopleFunctions,
  ...groupNoticeFunctions,
  ...inviteFunctions,
  ...markFunctions,
  ...messagingFunctions,
  ...pointFunctions,
  ...profileFunctions,
  ...publishingFunctions,
  ...publishTagFunctions,
  ...recommendationFunctions,
  ...reviewWritingFunctions,
  ...schoolFunctions,
  ...schoolPageFunctions,
  ...termStarFunctions,
  ...teacherFunctions,
  ...timelineFunctions,
  ...userSearchFunctions,
  ...userFunctions,
  ...walletFunctions,
  ...userCommentFunctions,
};
