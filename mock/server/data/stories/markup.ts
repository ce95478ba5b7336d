import type { Subject } from '../storyTemplates.ts'

/** Returns a script that sets `window.executedScripts`. An e2e test checks that the app doesn't run it. */
const createAttack = (place: string) =>
  `window.executedScripts=(window.executedScripts||[]).concat('${place}')`

/**
 * Contents with unsafe HTML: scripts in all texts of an article, and a link that covers the whole page.
 */
export const markup: Subject = {
  stories: [
    {
      title: `标记测试<img src="x" onerror="${createAttack('title')}">：这篇稿件里藏着脚本`,
      lead: `摘要<script>${createAttack('lead')}</script>里也有`,
      html: [
        '<p style="text-align:center"><strong>这一段应当保留样式。</strong></p>',
        `<p>图片出错时<img src="x" onerror="${createAttack('image')}">不应执行脚本。</p>`,
        `<script>${createAttack('script')}</script>`,
        `<p><a href="javascript:${createAttack('link')}">点我</a>，什么都不应发生。</p>`,
        `<svg onload="${createAttack('svg')}"></svg><iframe srcdoc="<script>parent.${createAttack('frame').slice(7)}</script>"></iframe>`,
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
  quotes: [],
  closings: [],
}
