/*
 * Runs a headless Chromium 64 and drives it with commands of the DevTools protocol over
 * WebSockets. `launchOldest` unpacks and starts the program, reads its address from the error
 * output and connects to it. Each opened page gets a browser context and a socket of its own,
 * while the browser's socket creates and removes them. Close the pages before the browser, because
 * closing a page still sends commands over the browser's socket.
 */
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

/** Chromium 64 comes as a program for this platform alone. */
export const runsHere = process.platform === 'linux' && process.arch === 'x64'

/** The program lies packed in an npm package; it's unpacked once, which takes some seconds. */
function unpack() {
  const program = '.cache/chromium-64'
  if (existsSync(program)) return program
  const packed = createRequire(import.meta.url).resolve('chrome-aws-lambda/bin/chromium.br')
  // The process id keeps simultaneous runs from writing to the same file. The program gets its
  // final name when it is complete, so `existsSync` doesn't find a half-written one.
  const unfinished = `${program}.${process.pid}`
  mkdirSync('.cache', { recursive: true })
  writeFileSync(unfinished, brotliDecompressSync(readFileSync(packed)), { mode: 0o755 })
  renameSync(unfinished, program)
  return program
}

/** What the browser answers to a command, or tells by itself. */
interface Message {
  /**
   * Answers carry the `id` of their command with a `result` or an `error`; events carry a `method`
   * and `params` instead.
   */
  id?: number
  method?: string
  params?: {
    requestId?: string
    exceptionDetails?: { text: string; exception?: { description?: string } }
  }
  result?: Record<string, unknown>
  error?: { message: string }
}

/** A line over which the browser, or one of its pages, is driven: today's tools are too new for it. */
async function connect(address: string, hear: (message: Message) => void = () => {}) {
  const socket = new WebSocket(address)
  await new Promise((opened, failed) => socket.on('open', opened).on('error', failed))
  const asked = new Map<number, (message: Message) => void>()
  let last = 0
  socket.on('message', (text) => {
    const message = JSON.parse(String(text)) as Message
    // Ids start at 1, so an event, looked up as 0, finds no waiting command and goes to `hear`.
    const answer = asked.get(message.id ?? 0)
    asked.delete(message.id ?? 0)
    if (answer) answer(message)
    else hear(message)
  })
  return {
    send: <Result>(method: string, params = {}) =>
      new Promise<Result>((answered, failed) => {
        const id = ++last
        // Answers may come in another order than the commands, so each is matched by its id.
        asked.set(id, ({ result, error }) =>
          error ? failed(new Error(`${method}: ${error.message}`)) : answered(result as Result),
        )
        socket.send(JSON.stringify({ id, method, params }))
      }),
    close: () => socket.close(),
  }
}

type Line = Awaited<ReturnType<typeof connect>>

interface Options {
  width?: number
  height?: number
  userAgent?: string
  /** Run in every document before its own scripts. */
  scripts?: string[]
}

/** Opens an address as somebody whom the browser has never seen. */
async function openPage(port: string, browser: Line, url: string, options: Options) {
  const { width = 375, height = 812, userAgent, scripts = [] } = options
  const context = await browser.send<{ browserContextId: string }>('Target.createBrowserContext')
  const target = { url: 'about:blank', width, height, ...context }
  const { targetId } = await browser.send<{ targetId: string }>('Target.createTarget', target)

  const faults: string[] = []
  const pending = new Set<string>()
  const page = await connect(`ws://127.0.0.1:${port}/devtools/page/${targetId}`, (message) => {
    const { requestId = '', exceptionDetails } = message.params ?? {}
    // A redirected request keeps its id, so it stays a single entry that one finish or failure
    // removes.
    if (message.method === 'Network.requestWillBeSent') pending.add(requestId)
    if (/^Network.loading(Finished|Failed)$/.test(message.method!)) pending.delete(requestId)
    if (message.method !== 'Runtime.exceptionThrown') return
    // An `Error` has a description with its stack; a thrown string has none and leaves the general
    // text.
    faults.push(exceptionDetails!.exception?.description ?? exceptionDetails!.text)
  })
  // Events are sent for enabled domains, so this must come before the navigation, or early
  // requests and exceptions would be missed.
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
    // Rewrites newer syntax such as `??` for Chromium 64. Functions that this browser lacks aren't
    // added.
    const source = transformSync(script, { target: 'chrome64' }).code
    await page.send('Page.addScriptToEvaluateOnNewDocument', { source })
  }
  // The answer doesn't mean that everything has loaded; `isWaiting` tells whether requests are
  // still open.
  await page.send('Page.navigate', { url })

  return {
    /** What the page and its frames threw. */
    faults,
    /** Whether the page waits for something from the servers. */
    isWaiting: () => pending.size > 0,
    /** What an expression gives in the page. */
    async evaluate(expression: string) {
      // The value is sent as JSON, so elements and functions can't be returned. A promise isn't
      // awaited.
      const { result } = await page.send<{ result: { value: unknown } }>('Runtime.evaluate', {
        expression,
        returnByValue: true,
      })
      return result.value
    },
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

/** Starts Chromium 64, the oldest web view that the host still runs on. */
export async function launchOldest() {
  const profile = mkdtempSync(join(tmpdir(), 'chromium-64-'))
  // With port 0 the system picks a free port, which is why the address has to be read from the
  // output.
  const program = spawn(unpack(), [
    '--headless',
    '--no-sandbox',
    '--disable-gpu',
    '--hide-scrollbars',
    '--remote-debugging-port=0',
    `--user-data-dir=${profile}`,
  ])
  process.once('exit', () => program.kill()) // also when something fails here
  const address = await new Promise<string>((ready, failed) => {
    let told = ''
    program.stderr.on('data', (text) => {
      // Output arrives in pieces, so the search covers all text so far, which also explains a
      // failed start.
      told += text
      const [, found] = /listening on (ws:\S+)/.exec(told) ?? []
      if (found) ready(found)
    })
    program.on('exit', () => failed(new Error(`Chromium 64 did not start:\n${told}`)))
  })
  const browser = await connect(address)
  return {
    // The sockets of pages are on the same port as that of the browser, so it is taken from the
    // browser's address.
    open: (url: string, options: Options = {}) =>
      openPage(new URL(address).port, browser, url, options),
    async close() {
      browser.close()
      program.kill()
      // The profile is removed after the process has ended, as a running browser could still write
      // to it.
      await new Promise((ended) => program.on('exit', ended))
      rmSync(profile, { recursive: true, force: true })
    },
  }
}

export type OldestBrowser = Awaited<ReturnType<typeof launchOldest>>
