import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {choicesOf, DROP_LABEL_HEIGHT, DropLabel, DropMenu} from '@/app/components/menus/DropMenu';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

const LAST_REPLY = '最新回复';
const ORDER_HEIGHT = 45;

/** Whether articles are published in the group itself. All other groups only collect articles published elsewhere. */
const hasOwnArticles = (groupType?: string) => groupType === 'classSite' || groupType === 'interest';

/** Lets the user choose the order of the latest articles. `menu` covers the page, so it isn't part of `orderRow`. */
export function useOrderMenu(
  groupType: string | undefined,
  onOrder: () => void,
  topFor: (menuHeight: number) => number,
) {
  const [order, setOrder] = useState(LAST_REPLY);
  const [top, setTop] = useState<number>();
  const orders = choicesOf([LAST_REPLY, hasOwnArticles(groupType) ? '最新发布' : '最新收录']);
  const height = DROP_LABEL_HEIGHT + orders.length * ORDER_HEIGHT;
  const isOpen = top !== undefined;

  const closeMenu = () => setTop(undefined);
  const orderRow = () => (
    <View style={styles.orders}>
      <DropLabel text={order} isOpen={isOpen} onPress={() => setTop(isOpen ? undefined : topFor(height))} />
    </View>
  );
  const menu = isOpen && (
    <DropMenu
      top={top}
      rowHeight={ORDER_HEIGHT}
      choices={orders}
      selected={order}
      onSelect={({text}) => {
        setOrder(text);
        if (text !== order) onOrder();
      }}
      onClose={closeMenu}
    >
      {orderRow()}
    </DropMenu>
  );
  return {isByReply: order === LAST_REPLY, orderRow, menu, closeMenu};
}

const styles = StyleSheet.create({
  orders: {width: PAGE_WIDTH, backgroundColor: Colors.white},
});
