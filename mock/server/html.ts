/*
 * Builds small standalone HTML pages and wraps them in a `RawResponse` of type `text/html`. The
 * title, the text and the image's address pass through `escapeHtml` before they enter the markup.
 */
import { RawResponse } from './server.ts'

/**
 * Turns `<` into `&#60;`, and null or undefined into an empty string. One pass handles all
 * characters, so the `&` of a new entity isn't escaped again. Apostrophes stay, so attributes need
 * double quotes.
 */
export const escapeHtml = (text: unknown) =>
  String(text ?? '').replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`)

/** Creates a simple page with a title, a text and an image, for URLs that lead out of the mini-apps. */
export const createWebPage = (title: string, text: string, image = '') =>
  new RawResponse(
    `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${escapeHtml(title)}</title>
  <style>
    body { margin: 0; color: #1f2329; font: 15px/1.6 sans-serif }
    img { display: block; width: 100% }
    main { padding: 16px }
    h1 { margin: 0 0 8px; font-size: 18px }
    p { margin: 0; color: #666 }
  </style>
  ${image && `<img src="${escapeHtml(image)}" alt="">`}
  <main><h1>${escapeHtml(title)}</h1><p>${escapeHtml(text)}</p></main>
  <script>
    // If a page hides the host's title bar, the status bar covers the top of the page.
    if (/[?&]hideTopView=1/.test(location)) document.body.style.paddingTop = '48px'
    // The mock host asks for the title, because it can't read pages of other origins.
    onmessage = ({ data, ports }) => data === 'title' && ports[0].postMessage(document.title)
  </script>
</html>
`,
    'text/html',
  )
