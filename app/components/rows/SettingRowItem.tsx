import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '../Divider';
import {Row, RowAvatar, rowStyles} from './Row';

interface SettingRowItemProps {
  title?: string;
  text?: string;
  avatarUri?: string;
  isAvatar?: boolean;
  /** Of the person in the picture, for who has none. */
  gender?: number;
  /** "group" shows the picture of a group. */
  types?: string;
  /** How much the cache holds; such a row leads nowhere. */
  cache?: string;
  hiddenArrow?: boolean;
  showDivider?: boolean;
  isLastRow?: boolean;
  disabled?: boolean;
  action?: () => void;
}

/** A row of a settings page: what it sets, and how it stands. */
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
