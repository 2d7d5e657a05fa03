import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import type {Database} from '../database';
import {idFromName} from '../ids';
import {daysAgo, latest, momentsSince, replyTimes} from '../times';
import {feedId} from './articles';
import {groupId} from './groups';

export type Message = [from: string, text: string, replies?: Message[]];

const UNDERSEA: Message[] = [
  [
    '纪晴川',
    '如果这班地铁真的开，你们会带什么上车？',
    [
      ['林小满', '一本不怕湿的本子。'],
      ['何以舟', '四十一个空瓶子。'],
      ['秦岭雪', '羽绒服，我怕冷。'],
      ['白鹭洲', '外婆腌的萝卜，海里应该没有。'],
      ['顾北辰', '手电筒，还有备用电池。'],
      ['祝余', '一包海带的种子。……海带有种子吗？'],
      ['方小圆', '海带用孢子，我刚查的。'],
      ['唐果', '糖。会化就快点吃。'],
      ['程野', '跑鞋，万一错过末班。'],
      ['阮知夏', '一张没写地址的明信片。'],
      ['陆听潮', '你们都上车了，我就负责检票。'],
      ['温故', '请给历史老师留一个靠窗的座位。'],
    ],
  ],
  ['白鹭洲', '读到报站那一段，我真的听见了水声。'],
  ['秦岭雪', '没见过海，先在这里见了。'],
  ['顾北辰', '海底的光是从哪里来的？想看续篇。'],
  ['苏木槿', '“瓶子是很耐心的东西”，抄在课本扉页了。', [['陆听潮', '课本也是很耐心的东西。']]],
  ['程野', '晚自习后读的，回家路上一直在数站。'],
  ['阮知夏', '结尾停得刚好，再多一句就浮上来了。'],
  ['方小圆', '请问珊瑚路站有厕所吗？'],
  ['祝余', '车厢里的植物应该是海百合，虽然它是动物。'],
  ['陶然', '下班坐地铁时读完，差点坐到终点。'],
  ['沈砚秋', '第二节的比喻可以再省一个，省下来的会更亮。'],
  ['唐果', '我要第一个报名当乘务员！'],
];

const CLASS_BOARD: Message[] = [
  ['唐果', '我带糖，读完一篇发一颗。'],
  ['许多多', '我可以负责关灯和开灯。'],
  ['沈砚秋', '周五的班级朗读会，想上台的同学在这里报名。', [['林小满', '我报名，读《外婆的秤》。']]],
  ['许多多', '在第三排桌洞里，牙印我认得。'],
  ['林小满', '谁捡到一支蓝色的笔？笔帽上有牙印。'],
  ['林小满', '我也投“雨”，最近天天有素材。'],
  ['唐果', '黑板报这期写什么？我投“雨”。'],
  ['沈砚秋', '上周的作文讲评放在讲台上了，自取。'],
  ['唐果', '是我，今晚就看完！'],
  ['许多多', '请把图书角的《城南旧事》还回来，排队的人很多。'],
  ['林小满', '春游的分组表贴在门后面了。'],
  ['许多多', '新的一周，教室第三排照常营业。'],
];

const SCHOOL_BOARD: Message[] = [
  ['裴远山', '星期五下午的作文门诊照常开门，带一段写不下去的开头来就行。', [['程野', '我带三个开头，可以吗？']]],
  ['祝余', '红砖楼后面那棵香樟挂了新牌子，上面的学名少了一个字母，我用铅笔补上了。'],
  ['高小帆', '新来的，请问哪一扇窗子看得见那只每天来上课的麻雀？', [['唐果', '初中二班，第三排。']]],
];

const TEACHER_BOARD: Message[] = [
  ['林小满', '老师，我按您说的把结尾删掉了一句，真的更好了。', [['沈砚秋', '删掉的那句，收在抽屉里，以后会用上。']]],
  ['许多多', '谢谢老师在作文本上画的小太阳。'],
  ['唐果', '老师读信的时候，连窗外的麻雀都安静了。'],
  ['苏木槿', '高中的作文课也想请您来。'],
  ['江一苇', '孩子最近会主动写日记了，谢谢您。'],
  ['孟夏', '听了您的课，回去改了三遍教案。'],
  ['裴远山', '老同事路过，留个脚印。'],
  ['程野', '您推荐的书单我跑完了一半。'],
  ['阮知夏', '毕业以后也会继续写信给您。'],
  ['温故', '下次联校读书会，还请您开场。'],
  ['柳如眉', '家长会上的那段话，我记在冰箱上了。'],
];

/** Comments on the article 批改四十五本作文的晚上. */
const EVENING: Message[] = [
  [
    '许多多',
    '老师，第三十一本是不是我的？',
    [
      ['沈砚秋', '铅笔写的，只有写的人知道。'],
      ['唐果', '我猜是苏木槿，她家有猫。'],
      ['苏木槿', '我家的猫只有两岁。'],
      ['许多多', '那就是谁也不说了。'],
      ['林小满', '猫说：谢谢你们读到这里，可以继续睡觉了。'],
    ],
  ],
  [
    '江一苇',
    '孩子回家说，老师在她的本子上写了一行铅笔字。她没有给我看，只是把那一页夹上了书签，又把本子放进了最上面的抽屉。我做饭的时候想了很久：我们大人批改孩子的时候，用的总是红笔，而且写得很用力。从今天开始，我也去买一支铅笔，先学着把话写轻一点，再学着把话说轻一点。谢谢您晚上十一点十分还没有睡。',
    [['沈砚秋', '铅笔记得选软一点的。']],
  ],
  ['裴远山', '评语写累了会说套话，这句我要贴在教研组门口。'],
  ['孟夏', '作为新老师，我到第十本就开始写“好”了……'],
  ['唐果', '没有下成的雪是我写的！那颗星我剪下来了。'],
  ['陆听潮', '茶杯的水印像句号，红笔没水了像省略号。'],
  ['苏木槿', '原来您也会去阳台站五分钟。'],
  ['程野', '下次我写短一点，让老师早点睡。'],
  ['阮知夏', '毕业以后再也没有人给我画星了。'],
  ['温故', '历史作业也是四十五本，同病相怜。'],
  ['白鹭洲', '想看第二十本的评语。'],
  ['祝余', '第二本写雪的也举手。'],
  ['方小圆', '我举手。'],
  ['顾北辰', '第一本写雪的同学请举手。'],
  ['何以舟', '老师的字比作文好看。'],
  ['纪晴川', '“孩子们看得出来。”是的，我们看得出来。'],
  ['陶然', '下班路上读的，想给自己的老师打个电话。'],
  ['柳如眉', '家长会上见过您的茶杯。'],
  ['秦岭雪', '没见过雪，也想写一本。'],
  ['高小帆', '也，是的。我妈妈就是。'],
  ['乔木木', '高中的老师也这么晚吗？'],
  ['叶知微', '编辑部今晚也亮着灯。'],
  ['站长老周', '站里收到好几封说这篇好的信，都转给您了。'],
];

/** Creates comments with about `daysBetween` days between them. `messages` begins with the newest. */
export function discuss(
  db: Database,
  rootType: CommentParentType,
  rootId: string,
  messages: Message[],
  daysBetween = 0.4,
) {
  const say = ([from, text, replies = []]: Message, createdAt: string, above?: {id: string; writer: string}) => {
    const objectId = idFromName(`comment:${text}`);
    db.create('Comment', {
      objectId,
      rootId,
      rootType,
      parentId: above?.id ?? rootId,
      parentType: above ? 'comment' : rootType,
      replyTo: above?.writer,
      creator: idFromName(from),
      text,
      abstract: text.length > 100 ? `${text.slice(0, 100)}...` : text,
      atUsers: [],
      createdAt,
    });
    const turns = replyTimes(createdAt, replies.length, 0.6);
    replies.forEach((reply, index) => void say(reply, turns[index], {id: objectId, writer: idFromName(from)}));
  };
  const begun = db.get('Feed', rootId)?.pubTime ?? '';
  const moments = momentsSince(latest([begun, daysAgo(messages.length * daysBetween)]), messages.length);
  messages.forEach((message, index) => void say(message, moments[index]));
}

/** Creates several pages of comments, of replies, and of messages on boards. */
export function seedDiscussions(db: Database) {
  discuss(db, 'feed', feedId('最后一班地铁开往海底'), UNDERSEA);
  discuss(db, 'feed', feedId('批改四十五本作文的晚上'), EVENING);
  discuss(db, 'group', groupId('初中2班', '纸鹤中学'), CLASS_BOARD);
  discuss(db, 'group', groupId('纸鹤中学'), SCHOOL_BOARD);
  discuss(db, 'user', idFromName('沈砚秋'), TEACHER_BOARD);
}
