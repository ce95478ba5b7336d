/*
 * Builds the page at the root of an edition's host, which leads to the mini-apps, the login, the
 * review desk and the other editions. It is put together again for each request, so it follows
 * changes to the accounts and to the source folders. Links to other hosts take their domain from
 * the request's `Host` header instead of a fixed setting.
 */
import { existsSync } from 'node:fs'
import { smsCode } from '../../../accounts.ts'
import { sourceFolder } from '../../../appServer.ts'
import { editions } from '../../../editions.ts'
import { miniApps } from '../../../miniApps.ts'
import { usersOf } from '../../data/users.ts'
import { escapeHtml } from '../../html.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'

/** Lists the mini-apps that a browser can open without the host app, with test accounts for the login. */
function showStartPage({ edition, headers }: MockRequest) {
  if (!edition) return
  // Cuts off the first label of the host and keeps the rest, including a port:
  // `orbeln.velmor.example:8080` gives `velmor.example:8080`. The host must contain a dot, because
  // otherwise `exec` returns null and the destructuring throws.
  const [, domain] = /^[^.]+\.(.+)$/.exec(headers.host!)!
  // The folder is looked up on each request, so an app is listed as soon as its source folder
  // exists, without a restart.
  const apps = Object.entries(miniApps).filter(([app]) => existsSync(sourceFolder(app)))
  // Apps without `web` have no path to link to. The navigation below skips them with an empty
  // string, and their names go into the sentence about the phone instead.
  const hostOnlyNames = apps.filter(([, { web }]) => !web).map(([, { name }]) => name)
  // User names are escaped because `updateProfile` in `members.ts` stores whatever text a request
  // contains. Accounts whose phone number is empty, as `changePhone` leaves the former owner of a
  // number, are not listed, since nobody could log in to them by phone. The current edition is
  // left out of the last list by object identity, so `edition` has to be an element of `editions`
  // and not a copy.
  return new RawResponse(
    `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${edition.name}</title>
  <link rel="icon" href="data:,">
  <style>
    body { max-width: 640px; margin: 0 auto; padding: 32px 16px 48px; background: #f4f5f7; color: #1f2329; font: 15px/1.6 sans-serif }
    h1 { margin: 0; color: ${edition.color}; font-size: 24px }
    h2 { margin: 32px 0 8px; font-size: 17px }
    p { margin: 4px 0; color: #5b6270 }
    a { color: ${edition.color}; text-decoration: none }
    .apps a { display: flex; gap: 12px; align-items: center; margin-top: 12px; padding: 16px; border-radius: 12px; background: #fff; color: inherit }
    .apps i { flex: none; width: 44px; height: 44px; border-radius: 10px; color: #fff; font: 600 20px/44px sans-serif; text-align: center }
    .apps b { display: block; font-size: 17px }
    .apps span { color: #5b6270; font-size: 13px }
    code { color: #1f2329; font: 600 15px ui-monospace, Menlo, Consolas, monospace }
    .sites a { display: inline-block; min-width: 80px; padding: 10px 8px 10px 0 }
  </style>
  <h1>${edition.name}</h1>
  <p>这些小程序可以直接在浏览器里打开。</p>
  <nav class="apps">${apps
    .map(([, { name, color, web }]) =>
      web
        ? `<a href="${web.path}"><i style="background:${color}">${name[0]}</i><div><b>${name}</b><span>${web.description}</span></div></a>`
        : '',
    )
    .join('')}</nav>
  <p>${hostOnlyNames.join('、')}要在<a href="http://${domain}/">手机</a>里打开。</p>
  <h2>登录</h2>
  <p>在<a href="/h5/QV_Client/index.html#/pages/login/login">登录页</a>，任何手机号都可以，验证码总是 <code>${smsCode}</code>。已有账号：</p>
  ${usersOf(edition)
    .filter(({ phone }) => phone)
    .map(({ username, phone }) => `<p>${escapeHtml(username)} <code>${phone}</code></p>`)
    .join('')}
  <h2>审核</h2>
  <p>市民写的内容一分钟后自动通过，也可以在<a href="/review/">审核台</a>自己决定。</p>
  <h2>其他客户端</h2>
  <nav class="sites">${editions
    .filter((otherEdition) => otherEdition !== edition)
    .map(({ subdomain, name }) => `<a href="http://${subdomain}.${domain}/">${name}</a>`)
    .join('')}</nav>
</html>
`,
    'text/html',
  )
}

/** The start page of each edition's server. */
export default { 'GET /': showStartPage } satisfies Routes
