import { spawn } from 'node:child_process'
import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { brotliDecompressSync } from 'node:zlib'
import { transformSync } from 'esbuild'
import { WebSocket } from 'ws'

// Chromium 64 is the oldest web view that the mini-apps support. Playwright needs a newer browser, so this
// file speaks the DevTools protocol itself.

/** The npm package `chrome-aws-lambda` contains Chromium 64 only for Linux on x64. */
export const isChromium64Available = process.platform === 'linux' && process.arch === 'x64'

/** Unpacks the browser from the npm package, unless an earlier run has done it. Returns its path. */
function unpackBrowser() {
  const program = '.cache/chromium-64'
  if (existsSync(program)) return program
  const packedProgram = createRequire(import.meta.url).resolve('chrome-aws-lambda/bin/chromium.br')
  const temporaryFile = `${program}.${process.pid}`
  mkdirSync('.cache', { recursive: true })
  writeFileSync(temporaryFile, brotliDecompressSync(readFileSync(packedProgram)), { mode: 0o755 })
  renameSync(temporaryFile, program)
  return program
}

/** Message from the browser: a response, which has the id of the command, or an event. */
interface Message {
  id?: number
  method?: string
  params?: {
    requestId?: string
    exceptionDetails?: { text: string; exception?: { description?: string } }
  }
  result?: Record<string, unknown>
  error?: { message: string }
}

/** Connects to the browser or to one of its pages. */
async function connect(url: string, onEvent: (message: Message) => void = () => {}) {
  const socket = new WebSocket(url)
  await new Promise((resolve, reject) => socket.on('open', resolve).on('error', reject))
  const responseHandlers = new Map<number, (message: Message) => void>()
  let lastId = 0
  socket.on('message', (text) => {
    const message = JSON.parse(String(text)) as Message
    const handleResponse = responseHandlers.get(message.id ?? 0)
    responseHandlers.delete(message.id ?? 0)
    if (handleResponse) handleResponse(message)
    else onEvent(message)
  })
  return {
    /** Sends a command and returns its result. */
    send: <Result>(method: string, params = {}) =>
      new Promise<Result>((resolve, reject) => {
        const id = ++lastId
        responseHandlers.set(id, ({ result, error }) => {
          if (error) reject(new Error(`${method}: ${error.message}`))
          else resolve(result as Result)
        })
        socket.send(JSON.stringify({ id, method, params }))
      }),
    close: () => socket.close(),
  }
}

type Connection = Awaited<ReturnType<typeof connect>>

interface PageOptions {
  width?: number
  height?: number
  userAgent?: string
  /** Scripts that run in every document before its own. */
  scripts?: string[]
}

/** Opens a URL in a new browser context, without cookies or storage. */
async function openPage(port: string, browser: Connection, url: string, options: PageOptions) {
  const { width = 375, height = 812, userAgent, scripts = [] } = options
  const context = await browser.send<{ browserContextId: string }>('Target.createBrowserContext')
  const target = { url: 'about:blank', width, height, ...context }
  const { targetId } = await browser.send<{ targetId: string }>('Target.createTarget', target)

  const errors: string[] = []
  const pendingRequests = new Set<string>()
  const page = await connect(`ws://127.0.0.1:${port}/devtools/page/${targetId}`, (message) => {
    const { requestId = '', exceptionDetails } = message.params ?? {}
    if (message.method === 'Network.requestWillBeSent') pendingRequests.add(requestId)
    if (/^Network.loading(Finished|Failed)$/.test(message.method!)) {
      pendingRequests.delete(requestId)
    }
    if (message.method !== 'Runtime.exceptionThrown') return
    errors.push(exceptionDetails!.exception?.description ?? exceptionDetails!.text)
  })
  for (const domain of ['Runtime', 'Network', 'Page']) await page.send(`${domain}.enable`)
  await page.send('Emulation.setDeviceMetricsOverride', {
    width,
    height,
    deviceScaleFactor: 1,
    mobile: true,
  })
  await page.send('Emulation.setTouchEmulationEnabled', { enabled: true })
  if (userAgent) await page.send('Network.setUserAgentOverride', { userAgent })
  for (const script of scripts) {
    const source = transformSync(script, { target: 'chrome64' }).code
    await page.send('Page.addScriptToEvaluateOnNewDocument', { source })
  }
  await page.send('Page.navigate', { url })

  return {
    /** Uncaught errors of the page and its frames. */
    errors,
    hasPendingRequests: () => pendingRequests.size > 0,
    /** Evaluates an expression in the page and returns its value. */
    async evaluate(expression: string) {
      const { result } = await page.send<{ result: { value: unknown } }>('Runtime.evaluate', {
        expression,
        returnByValue: true,
      })
      return result.value
    },
    /** Returns a PNG of a part of the page. */
    async screenshot(clip: { x: number; y: number; width: number; height: number }) {
      const { data } = await page.send<{ data: string }>('Page.captureScreenshot', {
        clip: { ...clip, scale: 1 },
      })
      return Buffer.from(data, 'base64')
    },
    async close() {
      page.close()
      await browser.send('Target.closeTarget', { targetId })
      await browser.send('Target.disposeBrowserContext', context)
    },
  }
}

export async function launchChromium64() {
  const profile = mkdtempSync(join(tmpdir(), 'chromium-64-'))
  const program = spawn(unpackBrowser(), [
    '--headless',
    '--no-sandbox',
    '--disable-gpu',
    '--hide-scrollbars',
    '--remote-debugging-port=0',
    `--user-data-dir=${profile}`,
  ])
  process.once('exit', () => program.kill()) // even if this process fails
  const browserUrl = await new Promise<string>((resolve, reject) => {
    let output = ''
    program.stderr.on('data', (text) => {
      output += text
      const [, url] = /listening on (ws:\S+)/.exec(output) ?? []
      if (url) resolve(url)
    })
    program.on('exit', () => reject(new Error(`Chromium 64 did not start:\n${output}`)))
  })
  const browser = await connect(browserUrl)
  return {
    open: (url: string, options: PageOptions = {}) =>
      openPage(new URL(browserUrl).port, browser, url, options),
    async close() {
      browser.close()
      program.kill()
      await new Promise((resolve) => program.on('exit', resolve))
      rmSync(profile, { recursive: true, force: true })
    },
  }
}

export type Chromium64 = Awaited<ReturnType<typeof launchChromium64>>
