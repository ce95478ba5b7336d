/*
 * Feeds HTML to the renderers and compares what comes out, so the tables of input and output
 * record which tags, attributes and text each renderer keeps. Content made of vnodes is mounted
 * with Vue first; `toPlainText` returns a string and is compared directly.
 */
import { expect, test } from 'vitest'
import { createApp, h } from 'vue'
import { renderChat, renderInline, renderPost, toPlainText } from './markup'

/** Mounts the rendered content and returns its HTML. */
function toHtml(content: ReturnType<typeof renderInline>) {
  const container = document.createElement('div')
  // The renderers return a string or an array without a root element, so a `<p>` wraps the content
  // and only its inner HTML is returned.
  createApp(() => h('p', content)).mount(container)
  return container.firstElementChild!.innerHTML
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
])('renderInline: %s → %s', (html, expected) => expect(toHtml(renderInline(html))).toBe(expected))

// In `a<b && c>d`, `b` is a real tag name, but `&` can't occur among attributes, so the bracket
// stays text. `<name>` has the form of a tag but is no HTML element, so it is escaped too.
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
])('renderPost: %s → %s', (text, expected) => expect(toHtml(renderPost(text))).toBe(expected))

test('renderPost is fast for long texts with unclosed comments and much whitespace', () => {
  const comments = '<!--'.repeat(200_000)
  const spaces = ' '.repeat(200_000)
  const html = toHtml(renderPost(`${comments}<p>a${spaces}b</p>`))
  // With no `-->` in the text, each `<!--` is kept and grows from four to seven characters as
  // `&lt;!--`, so a longer result shows that nothing was swallowed.
  expect(html.length).toBeGreaterThan(comments.length + spaces.length)
})

test.each([
  [
    '<p><span data-id="7" style="color:#1767f5;position:fixed" onclick="run()">@小林</span> 好</p>',
    '<p><span style="color: #1767f5;">@小林</span> 好</p>',
  ],
  ['<b>a</b><a href="https://a.example">b</a><img src="a.png" onerror="run()">', 'ab'],
])('renderChat: %s → %s', (html, expected) => expect(toHtml(renderChat(html))).toBe(expected))

// With no tags allowed, rendering yields only strings, which can be joined without meeting a
// vnode.
test('toPlainText removes tags and decodes entities', () => {
  expect(toPlainText('&ldquo;<em>a</em>&rdquo; &amp; b<script>run()</script>')).toBe('“a” & b')
})
