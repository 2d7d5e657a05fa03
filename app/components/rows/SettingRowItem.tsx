import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '../Divider';
import {Row, RowAvatar, rowStyles} from './Row';

interface SettingRowItemProps {
  title?: string;
  text?: string;
  avatarUri?: string;
  isAvatar?: boolean;
  /** Selects the default picture for a user without an avatar. */
  gender?: number;
  /** "group" shows the avatar of a group. */
  types?: string;
  /** The size of the cache. Such a row has no arrow. */
  cache?: string;
  hiddenArrow?: boolean;
  showDivider?: boolean;
  isLastRow?: boolean;
  disabled?: boolean;
  action?: () => void;
}

export function SettingRowItem({
  title,
  text,
  avatarUri,
  isAvatar,
  cache,
  disabled,
  action,
  ...props
}: SettingRowItemProps) {
  const hasAvatar = Boolean(avatarUri || isAvatar);
  const dim = disabled && styles.dim;
  return (
    <View>
      <Row
        hasAvatar={hasAvatar}
        hiddenArrow={props.hiddenArrow || Boolean(cache)}
        disabled={disabled}
        action={action}
        left={
          <Text style={[rowStyles.title, styles.title, dim]} numberOfLines={1}>
            {title}
          </Text>
        }
        right={
          hasAvatar ? (
            <RowAvatar uri={avatarUri} gender={props.gender} isGroup={props.types === 'group'} />
          ) : (
            <>
              <Text style={[rowStyles.value, dim]} numberOfLines={1}>
                {text}
              </Text>
              {cache ? <Text style={[rowStyles.value, styles.cache]}>{cache}</Text> : null}
            </>
          )
        }
      />
      {props.showDivider && <Divider style={!props.isLastRow && styles.indented} />}
    </View>
  );
}

const styles = StyleSheet.create({
  title: {width: '40%', flexShrink: 0},
  dim: {opacity: 0.7},
  cache: {marginLeft: 4, flexShrink: 0},
  indented: {marginLeft: 15},
});
