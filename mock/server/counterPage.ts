import { findMember } from './data/members.ts'
import { Refusal, Reply, type Call, type Family } from './server.ts'

/** What such a page shows: what somebody has, and what can be done there. */
export interface Counter {
  rows?: [name: string, value: string | number][]
  /** Texts of the buttons, by what they do. */
  actions?: Record<string, string>
  /** What came of it. */
  said?: string
}

const SCRIPT = `
const main = document.querySelector('main')
const make = (tag, text, more) => Object.assign(document.createElement(tag), { textContent: text }, more)
async function act(action) {
  for (const button of document.querySelectorAll('button')) button.disabled = true
  const query = Object.fromEntries(new URLSearchParams(location.search + '&' + location.hash.split('?')[1]))
  const answer = await fetch(location.pathname, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ ...query, reader: window.name, action }),
  })
  const { rows = [], actions = {}, said, msg } = await answer.json()
  main.replaceChildren(
    make('p', said || msg || '', { role: 'status' }),
    ...rows.map(([name, value]) => {
      const row = make('div', name)
      row.append(make('b', value))
      return row
    }),
    ...Object.entries(actions).map(([name, text]) => make('button', text, { onclick: () => act(name) })),
  )
}
act('open')`

const show = (title: string) =>
  new Reply(
    `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${title}</title>
  <link rel="icon" href="data:,">
  <style>
    body { margin: 0; padding: 48px 16px 24px; color: #1f2329; font: 15px/1.6 sans-serif }
    h1 { margin: 0; font-size: 20px }
    p { min-height: 24px; margin: 8px 0; color: #c2571a }
    div { display: flex; justify-content: space-between; padding: 12px 0; border-bottom: 1px solid #e8eaee }
    button { display: block; width: 100%; height: 44px; margin-top: 12px; border: 0; border-radius: 8px; background: #1f2329; color: #fff; font: inherit }
    button:disabled { opacity: .4 }
  </style>
  <h1>${title}</h1>
  <main></main>
  <script>${SCRIPT}</script>
</html>
`,
    'text/html',
  )

/**
 * A neighbour's page on which something is paid or signed, as plain as it can be. The phone names the
 * reader to it by the name of its window.
 *
 * @param act does what a button says; `open` when the page opens
 */
export const counter = (
  address: string,
  title: string,
  act: (call: Call, userId: string) => Counter | Refusal,
): Family => ({
  [`GET ${address}`]: () => show(title),
  [`POST ${address}`](call) {
    const [, id] = /^token-(\w+)$/.exec(String(call.json.reader)) ?? []
    return findMember(call.site!, id) ? act(call, id!) : { said: '请先登录' }
  },
})
