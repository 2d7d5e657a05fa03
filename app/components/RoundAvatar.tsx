import {Avatar, type AvatarProps} from './Avatar';

interface RoundAvatarProps extends Omit<AvatarProps, 'width' | 'height' | 'radius'> {
  size: number;
  /** The user whose avatar is shown. For a group set only `uri`. */
  person?: {id?: string; avatar?: string; gender?: number};
}

export const RoundAvatar = ({size, person, ...rest}: RoundAvatarProps) => (
  <Avatar
    isUser
    userId={person?.id}
    uri={person?.avatar}
    gender={person?.gender}
    width={size}
    height={size}
    radius={size / 2}
    {...rest}
  />
);
