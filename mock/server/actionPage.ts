import { findUser } from './data/users.ts'
import { Rejection, RawResponse, type MockRequest, type Routes } from './server.ts'

/** Content of a page that `createActionPage` creates. */
export interface ActionPageState {
  /** Names and values, such as a balance. Each pair is a row of the page. */
  rows?: [name: string, value: string | number][]
  /** Texts of the buttons, by the action that the button runs. */
  actions?: Record<string, string>
  /** Message about the result of the latest action. */
  message?: string
}

const SCRIPT = `
const main = document.querySelector('main')
const create = (tag, text, properties) =>
  Object.assign(document.createElement(tag), { textContent: text }, properties)
async function runAction(action) {
  for (const button of document.querySelectorAll('button')) button.disabled = true
  const query = Object.fromEntries(new URLSearchParams(location.search + '&' + location.hash.split('?')[1]))
  const response = await fetch(location.pathname, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ ...query, userToken: window.name, action }),
  })
  const { rows = [], actions = {}, message, msg } = await response.json()
  main.replaceChildren(
    create('p', message || msg || '', { role: 'status' }),
    ...rows.map(([name, value]) => {
      const row = create('div', name)
      row.append(create('b', value))
      return row
    }),
    ...Object.entries(actions).map(([name, text]) => create('button', text, { onclick: () => runAction(name) })),
  )
}
runAction('open')`

const createPage = (title: string) =>
  new RawResponse(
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
 * Creates the routes of a simple page with buttons. It replaces a page that isn't part of the mini-apps, such
 * as the user's wallet or the daily check-in. The page reads the user's token from `window.name`, where the
 * mock host has stored it.
 *
 * @param url server and path of the page
 * @param runAction runs when a logged-in user opens the page or taps a button, and returns the new content of
 * the page. `request.json.action` is the action of the button, or `open`
 */
export const createActionPage = (
  url: string,
  title: string,
  runAction: (request: MockRequest, userId: string) => ActionPageState | Rejection,
): Routes => ({
  [`GET ${url}`]: () => createPage(title),
  [`POST ${url}`](request) {
    const [, userId] = /^token-(\w+)$/.exec(String(request.json.userToken)) ?? []
    const isLoggedIn = findUser(request.edition!, userId)
    return isLoggedIn ? runAction(request, userId!) : { message: '请先登录' }
  },
})
