import {useState} from 'react';
import {type ImageURISource, StyleSheet, Text} from 'react-native';
import {RichTextView} from '@/app/components/RichTextView';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {BannerPhoto, DefaultArticleBg, SplashLogoBg} from '@/app/img';
import {DeepLinkRoutes} from '@/app/links';
import {getStore} from '@/app/services/currentStore';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {LinkRouter, registerLinks} from '@/app/services/LinkRouter';
import type {GallerySection} from './Gallery';

registerLinks(DeepLinkRoutes);
LinkRouter.initLinking({getState: () => getStore().getState()});

const picture = (source: unknown) => new URL((source as ImageURISource).uri ?? '', globalThis.location?.href).href;

const long = `
<p>外婆家的院子里有一棵枇杷树。我上小学的时候，它只比我高一个头；等我上了初中，它已经越过了屋檐，把半个院子都罩在影子里。</p>
<p><img src="${picture(DefaultArticleBg)}" width="600" height="400"></p>
<p>每年五月，枇杷先从最高的枝头黄起来。外婆说，<b>高处的留给鸟</b>，低处的留给我们。我不明白，为什么最甜的要让给它们。</p>
<h2>树下的黄昏</h2>
<p>放学以后，我常常搬一张小凳子坐在树下写作业。风吹过来，叶子沙沙地响，像有人在很远的地方翻书。外婆在厨房里喊我的名字，一声比一声长。</p>
<img src="${picture(BannerPhoto)}">
<p>去年冬天，外婆搬到城里和我们一起住。临走那天，她摸了摸树干，什么也没有说。</p>
<img src="${picture(SplashLogoBg)}">
<p>今年五月，我一个人回去看它。低处的枇杷没有人摘，熟透了，落了一地；高处的枝头上，站着两只白头翁。</p>`;

const mixed = `
<blockquote><p>读书不是为了雄辩和驳斥，也不是为了轻信和盲从，而是为了思考和权衡。</p></blockquote>
<p>这学期的阅读计划见下表，<a href="appwexa://user/42">周老师的主页</a>有完整的书单，也可以看<a href="https://elsewhere.invalid/books">别处的介绍</a>。</p>
<table><tr><th>周次</th><th>篇目</th><th>作者</th><th>任务</th></tr>
<tr><td>第一周</td><td>《背影》</td><td>朱自清</td><td>写一段人物描写</td></tr>
<tr><td>第二周</td><td>《社戏》</td><td>鲁迅</td><td>画一张人物关系图</td></tr></table>
<h3>要求</h3>
<ol><li>先通读，再写批注；</li><li>每篇不少于两百字。</li></ol>
<ul><li>批注写在书页边上；</li><li>摘抄写在本子上。</li></ul>
<hr><p>有问题请在<a href="appwexa://feed/5a1b">讨论区</a>留言。</p>`;

const call = `parent.postMessage('URL:appwexa://user/thief','*')`;
const nasty = `
<p>这一段应当照常显示，it's "quoted" \\ ${'\u2028'}到此为止。</p>
<script>${call}</script><img src="x" onerror="${call}"><svg onload="${call}"><script>${call}</script></svg>
<style>main{display:none}</style><iframe srcdoc="<script>top.${call}</script>"></iframe>
<meta http-equiv="refresh" content="0;url=https://elsewhere.invalid"><base href="https://elsewhere.invalid">
<form action="https://elsewhere.invalid"><button autofocus onfocus="${call}">按钮</button></form>
<p><a href="javascript:${call}">脚本链接</a> <a href="data:text/html,<script>${call}</script>">数据链接</a></p>
<img src="https://a.invalid/');${call};('.png">
<p>');${call}//</p><p>\`+${call}+\`</p></article></main></script><p>最后一段。</p>`;

/** Shows an article that arrives after the page has opened, and then another text of the same length. */
function Arriving() {
  const [content, setContent] = useState('');
  return (
    <>
      <TouchButton changeOpacity onPress={() => setContent(formatHtml(content ? '<p>改过</p>' : '<p>到了</p>'))}>
        <Text style={styles.button}>{content ? '修改' : '载入'}</Text>
      </TouchButton>
      <RichTextView content={content} webViewHeight={50} />
    </>
  );
}

export const richTextExamples: GallerySection = {
  name: 'rich text',
  exhibits: {
    long: () => <RichTextView feedId="1" articleId="1" content={formatHtml(long)} />,
    short: () => <RichTextView webViewHeight={50} content={formatHtml('今天的雪，下得很认真。')} />,
    mixed: () => <RichTextView content={formatHtml(mixed)} />,
    'with a title': () => (
      <RichTextView type="bannerDetail" title="春季征文 <开始>" content={formatHtml('<p>把你的春天写下来。</p>')} />
    ),
    nasty: () => <RichTextView content={formatHtml(nasty)} />,
    arriving: Arriving,
  },
};

const styles = StyleSheet.create({
  button: {padding: 10, textAlign: 'center', color: Colors.mainColor},
});
