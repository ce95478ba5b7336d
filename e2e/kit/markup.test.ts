/*
 * Passes markup to a playground page through its URL and compares the HTML that the page renders
 * with what should be left of it. Harmless elements must come through unchanged, while scripts,
 * event handlers and script links must be gone.
 */
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

test('markup from elsewhere shows what it holds and runs nothing', async () => {
  const kept = [
    '<p style="color: blue">a</p>',
    '<a href="https://medran.velmor.example/a.html">a</a>',
    '<img src="data:image/png;base64,AAAA" alt="a">',
    '<video src="data:," controls="" playsinline=""></video>',
    '<audio controls=""><source src="data:," type="audio/mpeg"></audio>',
  ]
  // Pairs of input and expected output. The link with a space and a line break matters because
  // browsers ignore both there and would still run it as a script.
  const cleaned = [
    ['<style>p { color: red }</style>', ''],
    ['<p>b<script>run()</script></p>', '<p>b</p>'],
    ['<img src="data:," onerror="run()">', '<img src="data:," alt="">'],
    ['<a href="javascript:run()">b</a>', '<a>b</a>'],
    ['<a href=" java\nscript:run()">b</a>', '<a>b</a>'],
    ['<svg><a xlink:href="javascript:run()">b</a></svg>', '<svg><a>b</a></svg>'],
    ['<iframe srcdoc="<script>run()</script>"></iframe>', ''],
  ]
  // Everything is rendered at once, so the expected string has to join its parts in the same
  // order.
  const markup = [...kept, ...cleaned.map(([given]) => given)].join('')
  const page = await stage.web(
    `playground/index.html#/pages/markup?text=${encodeURIComponent(markup)}`,
  )
  const shown = await page.locator('article').innerHTML()
  expect(shown).toBe([...kept, ...cleaned.map(([, left]) => left)].join(''))
})
