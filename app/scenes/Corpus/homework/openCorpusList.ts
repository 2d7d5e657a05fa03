import {openList} from '@/app/components/lists/generalList';
import type {PassedFromOpener} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {CorpusListContainer} from '@/packages/content/containers/CorpusListContainer';
import type {ClassSite} from '../corpusProps';
import {openAddCorpus} from '../sets/openAddCorpus';

interface CorpusListPage {
  groupId: string;
  site?: ClassSite;
  isGroupAdmin?: boolean;
  isCorpusListShowed: boolean;
  setHideCorpusListGuide: (isHidden: boolean) => unknown;
}

/** Opens the list of a class's homework sets. On their first visit, a card tells admins that they can create one. */
export function openCorpusList({groupId, site, isGroupAdmin, ...guide}: CorpusListPage) {
  const add = () => openAddCorpus(groupId);
  openList<typeof CorpusListContainer, PassedFromOpener<'group'>>({
    title: '命题作业集',
    Container: CorpusListContainer,
    listConfig: {
      parentType: 'group',
      parentId: groupId,
      group: site,
      navConfig: {
        containerStyle: {backgroundColor: Colors.navBarColorGreen},
        ...(isGroupAdmin && {showRightText: true, rightText: '创建', rightClickEvent: add}),
      },
      pageConfig: {
        listPropName: 'datas',
        location: ListViewLocations.CORPUS_LIST,
        hideSeperator: true,
        empty: {
          emptyType: 'DEFAULT_ADD_COLLECTIONS',
          desc: isGroupAdmin ? '赶快添加一个命题作业集吧!' : '暂时没有内容',
        },
        listCellProps: passThrough('group'),
      },
    },
    guidance() {
      if (!isGroupAdmin || guide.isCorpusListShowed) return;
      guide.setHideCorpusListGuide(true);
      showGuidance({
        guidanceText: '点击这里创建命题作业集 \n整理同题作文更方便哦',
        nextText: '去试试',
        imageType: 'USER_GUIDE_PROPOSITION_ANTHOLOGY',
        sureBtn: add,
      });
    },
  });
}
