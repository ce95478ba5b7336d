import { Reply } from './server.ts'

/** A text as it stands in markup. */
export const escape = (text: unknown) =>
  String(text ?? '').replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** A neighbour's web page, of which only this much is played: a picture, a title and a sentence. */
export const webPage = (title: string, text: string, image = '') =>
  new Reply(
    `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${escape(title)}</title>
  <style>
    body { margin: 0; color: #1f2329; font: 15px/1.6 sans-serif }
    img { display: block; width: 100% }
    main { padding: 16px }
    h1 { margin: 0 0 8px; font-size: 18px }
    p { margin: 0; color: #666 }
  </style>
  ${image && `<img src="${escape(image)}" alt="">`}
  <main><h1>${escape(title)}</h1><p>${escape(text)}</p></main>
  <script>
    // Without the phone's title bar its clock lies over the page.
    if (/[?&]hideTopView=1/.test(location)) document.body.style.paddingTop = '48px'
    // The phone can't read the page of another site.
    onmessage = ({ data, ports }) => data === 'title' && ports[0].postMessage(document.title)
  </script>
</html>
`,
    'text/html',
  )
