import type {Database} from '../database';
import {handIn} from '../groups/homework';
import {idOf} from '../ids';
import {daysAgo} from '../times';
import {feedId, publish} from './articles';
import {groupId} from './groups';

/** The class of the student and the teacher. */
const CLASS = groupId('初中2班', '纸鹤中学');

// biome-ignore format: a table
const TASKS: [title: string, texts: Record<string, string>][] = [
  ['周记：食堂的窗口', {
    林小满: '三号窗口的阿姨记得我不吃葱。她不知道我的名字，我也不知道她的，可是每天中午，我们都算认识。',
    许多多: '排队的时候我总在猜，前面的人会不会把最后一块排骨打走。今天他回头看了看我，把勺子放下了。',
    唐果: '番茄炒蛋有两种：蛋多的和番茄多的。阿姨心情好的时候，蛋就多。今天下雨，蛋居然也很多。',
  }],
  ['周记：走廊尽头的窗', {
    林小满: '从那扇窗望出去，只有一棵树和半面墙。春天的时候，墙上多了一片影子，树多了一只鸟。',
    许多多: '课间十分钟，窗边站五个人就满了。后来的人只好站在后面，看前面的人看风景。',
    唐果: '窗台上有人放了一个空墨水瓶，插着一根草。没有人认领，也没有人拿走，草一直活着。',
  }],
  ['片段练习：一个声音', {
    林小满: '夜里冰箱忽然停了，我才发现它一直在响。安静原来是有重量的，慢慢落在枕头边上。',
    许多多: '外婆剥豆子，豆子掉进瓷碗，叮，叮，叮。等声音变成噗的时候，碗就快满了。',
    唐果: '粉笔断掉的那一声，全班都抬起头。老师笑了笑，说，这一段是重点。',
  }],
  ['片段练习：写一双手', {
    林小满: '爸爸的手上有一道疤，他说是修自行车留下的。那辆车后来载我上了六年学。',
    许多多: '同桌的左手总是蓝的，因为她写字时压着刚写完的那一行。她说这样字就跑不掉了。',
    唐果: '理发师傅的手很轻，像怕吵醒我的头发。他自己的头发乱得像刚起床。',
  }],
  ['读后：《背影》里的橘子', {
    林小满: '我数了数，文章里父亲爬月台的动作写了九个动词。我给爸爸的背影也找了九个，只写出了四个。',
    许多多: '如果是我，大概会说，不用买了，火车上有卖的。写到这里，我有点不好意思。',
    唐果: '妈妈送我上车时也买过橘子，太酸了，我一个也没吃完。现在想起来，应该说一声很甜。',
  }],
  ['给未来的自己写一张便条', {
    林小满: '请记得把那本借来的书还掉。如果已经还不掉了，就把它借给下一个人。',
    许多多: '你现在还怕上台吗？我今天第一次没有发抖，所以先告诉你一声。',
    唐果: '不要嫌我幼稚。你那么成熟，应该会让着我一点。',
  }],
  ['观察：十分钟的雨', {
    林小满: '第一分钟，地上是点。第三分钟，点连成了片。第十分钟，天晴了，片又变回了点。',
    许多多: '操场上的人跑得最快的时候，不是体育课，是下雨的第一分钟。',
    唐果: '蜗牛比我先知道要下雨。它爬上台阶的时候，我还在晒我的数学卷子。',
  }],
  ['小小说开头：门铃响了', {
    林小满: '门铃响了三下，停了。奶奶说，别开，那是风。可是我们家从来没有装过门铃。',
    许多多: '门铃响的时候，我正在假装不在家。门外的人也很安静，好像也在假装不在门外。',
    唐果: '我打开门，外面站着一个和我穿一样校服的人，手里拿着我昨天弄丢的伞。',
  }],
];

const CORPORA: [name: string, desc: string][] = [
  ['声音收集册', '写一个平时听不见的声音。'],
  ['人物速写', '三百字，写一个人，不许写他的名字。'],
  ['雨天专用', '只在下雨的时候打开。'],
  ['便条集', '写给谁都可以，写完贴在这里。'],
  ['读后三行', '读完一本书，只许写三行。'],
  ['小小说开头', '只写开头，结尾留给别人。'],
  ['校园四季', '每个季节交一篇。'],
  ['家里的一件旧东西', '它比你先到这个家。'],
  ['春游以后', '别写“真是快乐的一天”。'],
  ['错别字博物馆', '把写错的字写成故事。'],
  ['给古人的回信', '他们只是还没有收到。'],
  ['期末的最后一篇', '写什么都算数。'],
];

/** Homework of the student's class, some of it marked and filed, from this week back to the last months. */
export function homework(db: Database) {
  const group = db.need('Group', CLASS);
  const corpora = CORPORA.map(([name, desc], index) => {
    const objectId = idOf(`corpus:${name}`);
    const createdAt = daysAgo(60 - index * 2);
    return db.create('Corpus', {
      objectId,
      createdAt,
      name,
      desc,
      group: CLASS,
      inbox: `corpus-${objectId}`,
      active: 1,
    });
  });
  TASKS.forEach(([title, texts], week) => {
    Object.entries(texts).forEach(([by, text], index) => {
      const days = week * 7 + index * 0.3;
      const name = `${title}（${by}）`;
      publish(db, {title: name, by, text, tags: ['作业'], cover: false, kind: 'private'}, undefined, days);
      const feed = db.update('Feed', feedId(name), {subCategory: 'homework', homeworkOwners: [CLASS]});
      const stored = {createdAt: daysAgo(days)};
      const status = handIn(db, feed, group, undefined, stored);
      const isMarked = (week + index) % 3 > 0;
      if (isMarked)
        db.update('StatusMetadata', status.metadata!, {markup: ((week + index) % 4) + 1, score: 70 + index * 7});
      if (week < 4) handIn(db, feed, group, corpora[week % 2].inbox, stored);
    });
  });
}
