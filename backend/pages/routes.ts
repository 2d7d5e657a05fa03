import type {Routes} from '../rest/routes';
import {webPage} from './frame';

/** Pages of the website that the app shows. */
export const webPages: Routes = {
  'GET /:place/vip-detail/vip_detail.html': () =>
    webPage({
      title: '会员中心',
      body: `<div class="head gold"><h1>WEXA 会员</h1><p>写得更多，读得更远</p></div>
<section><h2>会员可以</h2><ul><li>听全部写作课</li><li>每月请老师点评两篇文章</li><li>用会员专属的封面和头像框</li></ul></section>
<button data-tell="jump_login">登录后加入</button>
<p><a href="/story">读一读我们的故事</a></p>`,
    }),

  'GET /story': () =>
    webPage({
      title: '给你的一封信',
      body: `<h1>给你的一封信</h1>
<p>你好呀！很高兴在这里遇见你。</p>
<p>几年前，几位语文老师想给学生的作文找一个家：写完以后，不只有分数，还有人认真地读，认真地回信。后来，家里的人越来越多，有人写外婆的秤，有人写最后一班地铁。</p>
<p>不用写得很好才开始写。写下今天的一件小事，就很好。</p>
<p><a href="/">去看看大家写了什么</a></p>`,
    }),

  'GET /tips': () =>
    webPage({
      title: '写作锦囊',
      description: '写不出来的时候，打开看一看。',
      body: `<div class="head"><h1>写作锦囊</h1><p>写不出来的时候，打开看一看</p></div>
<section><h2>没有开头</h2><ul><li>从最想说的那一句写起</li><li>写完以后，试着删掉第一段</li></ul></section>
<section><h2>没有细节</h2><ul><li>它是什么颜色，什么声音，什么味道？</li><li>那天的天气怎么样？</li></ul></section>
<section><h2>没有结尾</h2><ul><li>停在一个动作上，不必讲道理</li><li>读出声来，读到哪里想停，就停在哪里</li></ul></section>
<p><a href="/story">给你的一封信</a></p>
<p><a href="/campus/square">看看别的学校在写什么</a></p>`,
    }),

  'GET /campus/guide': () =>
    webPage({
      title: '校园支持',
      body: `<div class="head"><h1>让你的学校在这里醒来</h1><p>每所学校都可以有一位负责人</p></div>
<section><h2>负责人做什么</h2><ul><li>写一段学校的介绍</li><li>推荐学校里的好老师</li><li>把好文章放进精华</li></ul></section>
<section><h2>怎样申请</h2><ul><li>点一点下面的按钮，和课代表聊一聊</li><li>认证以后，学校会点亮标识</li></ul></section>`,
    }),

  'GET /events/spring': () =>
    webPage({
      title: '春天写信的人',
      description: '给春天写一封信，我们替你寄出去。',
      body: `<div class="head"><h1>春天写信的人</h1><p>给春天写一封信，我们替你寄出去</p></div>
<section><h2>怎么参加</h2><ul><li>写一封三百字以上的信</li><li>公开发布，投稿到“海边来信”</li><li>三月的最后一天以前</li></ul></section>
<button data-tell="ask-platform">我在用什么手机？</button>
<p><a href="/story">活动是谁办的</a></p>
<p><a id="away">去邮局的网站看看</a><script>away.href = '//post-office.localhost:' + location.port + '/elsewhere'</script></p>`,
    }),

  /** Stands in for another website, opened under another host name. */
  'GET /elsewhere': () => webPage({title: '邮局', body: '<h1>邮局</h1><p>这是别人的网站。它不会知道你是谁。</p>'}),

  'GET /missing': () =>
    webPage({title: 'WEXA', body: '<h1>没有这一页</h1><p><a href="/story">读一读我们的故事</a></p>'}),
};
