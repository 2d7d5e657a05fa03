import type {ImageSourcePropType} from 'react-native';
import {
  ContributeManagement,
  DetailBookmark,
  DetailDelete,
  DetailEditArticle,
  DetailFlag,
  DetailInclusiveManagement,
  DetailShare,
  EditArticle,
  Public,
} from '@/app/img';

/** Returns a menu entry. The menus share these objects: copy one before changing it. */
const item = <Type extends string>(type: Type, icon: ImageSourcePropType, text: string) =>
  ({type, icon, text}) as const;

/** The menu entry for writing a review of the article. */
export const CommentEditArticle = item('commentArticle', DetailEditArticle, '点评评星');
export const MenuEditArticle = item('editArticle', EditArticle, '编辑文章');
export const MenuEditNotice = item('editNotice', EditArticle, '编辑通知');
export const MenuDeleteArticle = item('deleteArticle', DetailDelete, '删除文章');
export const MenuDeleteNotice = item('deleteNotice', DetailDelete, '删除通知');
export const MenuDestroyArticle = item('destroyArticle', DetailDelete, '彻底删除');
export const MenuDeleteTopic = item('deleteTopic', DetailDelete, '删除话题');
export const MenuSubmissionManager = item('submissionManager', ContributeManagement, '投稿管理');
export const MenuConfigurationManager = item('submissionManager', ContributeManagement, '配置管理');
/** The menu entry for the list of groups that contain the article. */
export const MenuContributionManager = item('contributionManager', DetailInclusiveManagement, '收录管理');
export const MenuPublicPublish = item('publicPublish', Public, '公开发布');
export const MenuReportArticle = item('reportArticle', DetailFlag, '举报文章');
export const MenuCollectionArticle = item('collectionArticle', DetailBookmark, '收藏文章');
export const MenuCancelCollectionArticle = item('cancelCollectionArticle', DetailBookmark, '取消收藏');
export const MenuShareArticle = item('shareArticle', DetailShare, '分享文章');
