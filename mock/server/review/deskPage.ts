import { escapeHtml } from '../html.ts'

/** Renders a page for editors or producers. `body` is HTML. */
export const renderDeskPage = (title: string, body: string) => `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${escapeHtml(title)}</title>
  <link rel="icon" href="data:,">
  <style>
    body { max-width: 860px; margin: 0 auto; padding: 24px 16px 48px; background: #f4f5f7; color: #1f2329; font: 15px/1.6 sans-serif }
    h1 { margin: 0 0 4px; font-size: 22px }
    h2 { margin: 20px 0 8px; font-size: 16px }
    p { margin: 4px 0; color: #5b6270 }
    a { color: #1d5abe; text-decoration: none }
    article { margin-top: 12px; padding: 12px 16px; border-radius: 12px; background: #fff }
    article a { display: inline-block; min-height: 32px; margin-right: 16px }
    input:not([type]) { width: 100%; box-sizing: border-box; margin-top: 12px; padding: 10px 12px; border: 1px solid #cdd1d8; border-radius: 8px; font: inherit }
    label { display: inline-block; min-height: 32px; margin-right: 16px }
    select { min-height: 32px; margin: 0 16px 0 0; border: 1px solid #cdd1d8; border-radius: 8px; background: #fff; font: inherit }
    button { min-height: 40px; margin: 0 8px 8px 0; padding: 0 14px; border: 0; border-radius: 8px; background: #fff; color: inherit; font: inherit; cursor: pointer }
    button:active { background: #dfe6f2 }
    .line { display: flex; gap: 8px; margin-top: 8px }
    .line > * { flex: none; margin: 0 }
    .line input:not([type]) { flex: 1; width: 0; margin: 0; padding: 0 12px }
    summary { padding: 12px 0; color: #1d5abe; cursor: pointer }
    article button { background: #eef2f8 }
    output { display: block; min-height: 24px; color: #5b6270; font-size: 13px }
  </style>
  ${body}
</html>
`
