import { expect, test } from 'vitest'
import { createApp, h } from 'vue'
import { renderChat, renderInline, renderPost, toPlainText } from './markup'

function shown(content: ReturnType<typeof renderInline>) {
  const place = document.createElement('div')
  createApp(() => h('p', content)).mount(place)
  return place.firstElementChild!.innerHTML
}

test.each([
  ['3 < 5', '3 &lt; 5'],
  ['&ldquo;引号&rdquo;', '“引号”'],
  ['找到<font color="red">关键词</font>', '找到<span style="color: red;">关键词</span>'],
  ['<em class="toast" onclick="run()">重点</em>', '<em>重点</em>'],
  [
    '标题<a href="https://a.example" style="position:fixed;inset:0">请重新登录</a>',
    '标题请重新登录',
  ],
  ['<b style="position:fixed">b</b><img src="a.png" onerror="run()">', '<b>b</b>'],
  ['a<script>run()</script><style>p{}</style>', 'a'],
  ['<p><b>a</b></p><p>b<br>c</p>', '<b>a</b> b c'],
])('the line %s shows as %s', (html, expected) => expect(shown(renderInline(html))).toBe(expected))

test.each([
  ['i <3 you\n<i>really</i>', 'i &lt;3 you\n<i>really</i>'],
  ['x<y & a<b，<涨价', 'x&lt;y &amp; a&lt;b，&lt;涨价'],
  ['if (a<b && c>d)', 'if (a&lt;b &amp;&amp; c&gt;d)'],
  [
    '<name> <std::string> <https://a.example/b>',
    '&lt;name&gt; &lt;std::string&gt; &lt;https://a.example/b&gt;',
  ],
  ['<video>和<!--怎么用', '&lt;video&gt;和&lt;!--怎么用'],
  ['<?xml:namespace prefix = o /><SPAN face=宋体 size=3>a</SPAN>', '<span>a</span>'],
  ['a<img src=a onerror=run()><STYLE>p > b {}</STYLE>b<!--<p>-->', 'ab'],
  ['<img alt="a<b>c">a<video src="a.mp4">请升级浏览器</video>', 'a'],
  ['a<br />\n　b', 'a<br>　b'],
  [
    '<section>\n<h3 class="a">a</h3>\n<table><tr><td>b</td>\n<td>c</td></tr></table></section>',
    '<div><div>a </div><div><div><div>b c</div></div></div></div>',
  ],
  ['<p id="app" class="page">a</p>', '<p>a</p>'],
  [
    '<a href="https://a.example/?b=1">a</a><a href="javascript:run()">b</a>',
    '<a href="https://a.example/?b=1" target="_blank" rel="noopener noreferrer">a</a><a>b</a>',
  ],
])('the post %s shows as %s', (text, expected) => expect(shown(renderPost(text))).toBe(expected))

test('a long text is read once, whatever it begins and never ends', () => {
  const [notes, blanks] = ['<!--'.repeat(200_000), ' '.repeat(200_000)]
  const said = shown(renderPost(`${notes}<p>a${blanks}b</p>`))
  expect(said.length).toBeGreaterThan(notes.length + blanks.length)
})

test.each([
  [
    '<p><span data-id="7" style="color:#1767f5;position:fixed" onclick="run()">@小林</span> 好</p>',
    '<p><span style="color: #1767f5;">@小林</span> 好</p>',
  ],
  ['<b>a</b><a href="https://a.example">b</a><img src="a.png" onerror="run()">', 'ab'],
])('the comment %s shows as %s', (html, expected) => expect(shown(renderChat(html))).toBe(expected))

test('the words of a line hold no markup', () => {
  expect(toPlainText('&ldquo;<em>a</em>&rdquo; &amp; b<script>run()</script>')).toBe('“a” & b')
})
