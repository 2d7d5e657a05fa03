import {act, render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {PageContent} from '@/app/components/lists/PageContent';
import type {AnyProps, PageConfig} from '@/app/components/lists/pageConfig';
import {ListViewLocations} from '@/app/constants/listLocations';
import {createAppStore} from '@/app/store/createAppStore';
import '@/app/cells';

const store = createAppStore() as any;
const from = {source: 'mine', subSource: 'fav', objectId: 'me'};

/** For `listCellOpers` and `listCellProps`: the cells get these props of the list under the same names. */
export const passAllThrough = (operations: object) =>
  Object.fromEntries(Object.keys(operations).map(name => [name, name]));

/** Renders the rows in a list. `config.location` chooses the cell. */
export async function renderRows(rows: object[], config: PageConfig<AnyProps> = {}, props: object = {}) {
  const list = (datas: object[]) => (
    <Provider store={store}>
      <PageContent
        datas={datas}
        from={from}
        disableFetchDatas
        pageConfig={{
          listPropName: 'datas',
          location: ListViewLocations.MY_COLLECTED_ARTICLES,
          listCellProps: {from: 'from'},
          ...config,
        }}
        {...props}
      />
    </Provider>
  );
  const view = render(list(rows));
  await act(async () => undefined);
  return {...view, update: (datas: object[]) => view.rerender(list(datas))};
}
