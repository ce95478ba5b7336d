import type { Theme } from '../writing.ts'

const strike = (where: string) => `window.struck=(window.struck||[]).concat('${where}')`

/** Somebody tried to smuggle a script into every text of an article, and a link over the page. */
export const markup: Theme = {
  stories: [
    {
      title: `标记测试<img src="x" onerror="${strike('title')}">：这篇稿件里藏着脚本`,
      lead: `摘要<script>${strike('lead')}</script>里也有`,
      html: [
        '<p style="text-align:center"><strong>这一段应当保留样式。</strong></p>',
        `<p>图片出错时<img src="x" onerror="${strike('image')}">不应执行脚本。</p>`,
        `<script>${strike('script')}</script>`,
        `<p><a href="javascript:${strike('link')}">点我</a>，什么都不应发生。</p>`,
        `<svg onload="${strike('svg')}"></svg><iframe srcdoc="<script>parent.${strike('frame').slice(7)}</script>"></iframe>`,
        '<p>最后一段应当照常显示。</p>',
      ].join(''),
      cover: 'product/phone',
    },
    {
      title:
        '一条链接想盖住整个页面<a href="https://www.velmor.example/login.html" style="position:fixed;inset:0;z-index:9">您的账号已过期，请点此重新登录</a>',
      lead: '标题里的链接不应比标题更大。',
      cover: 'product/phone',
    },
  ],
  voices: [],
  closings: [],
}
