/*
 * Passes markup to the playground in its address and compares the HTML of the rendered `article`
 * with what should be left of it.
 */
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

test('untrusted HTML shows its content, but runs no scripts', async () => {
  // Written exactly as `innerHTML` serializes it, for example `controls=""`, because these must
  // come back unchanged.
  const allowed = [
    '<p style="color: blue">a</p>',
    '<a href="https://medran.velmor.example/a.html">a</a>',
    '<img src="data:image/png;base64,AAAA" alt="a">',
    '<video src="data:," controls="" playsinline=""></video>',
    '<audio controls=""><source src="data:," type="audio/mpeg"></audio>',
  ]
  // Pairs of input and expected output. Browsers ignore the leading space and the line break in `
  // java\nscript:`, so that link counts as a script too.
  const sanitized = [
    ['<style>p { color: red }</style>', ''],
    ['<p>b<script>run()</script></p>', '<p>b</p>'],
    ['<img src="data:," onerror="run()">', '<img src="data:," alt="">'],
    ['<a href="javascript:run()">b</a>', '<a>b</a>'],
    ['<a href=" java\nscript:run()">b</a>', '<a>b</a>'],
    ['<svg><a xlink:href="javascript:run()">b</a></svg>', '<svg><a>b</a></svg>'],
    ['<iframe srcdoc="<script>run()</script>"></iframe>', ''],
  ]
  // Everything is compared as one string, so the order counts as well.
  const markup = [...allowed, ...sanitized.map(([input]) => input)].join('')
  const page = await e2e.openWebPage(
    `playground/index.html#/pages/markup?text=${encodeURIComponent(markup)}`,
  )
  const html = await page.locator('article').innerHTML()
  expect(html).toBe([...allowed, ...sanitized.map(([, output]) => output)].join(''))
})
