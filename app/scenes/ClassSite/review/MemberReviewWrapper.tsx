import type {SceneProps} from '@/app/router';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {MemberReviewView} from './MemberReviewView';

const MemberReviewWrapper = (props: SceneProps['MEMBER_REVIEW']) => (
  <GroupContainer {...props} component={MemberReviewView} />
);
export default MemberReviewWrapper;
