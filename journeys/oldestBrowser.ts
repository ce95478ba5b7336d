/*
 * Runs Chromium 64 without a window and drives it through its debugging protocol. `launchOldest`
 * unpacks the program if needed, starts it with a profile of its own and reads the debugging port
 * from its error output. `open` then creates a tab through that port and talks to it over a
 * WebSocket, where numbered answers and unnumbered events arrive mixed. The caller must call
 * `close`, which ends the process and deletes the profile.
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
import { WebSocket } from 'ws'

/** Chromium 64 comes as a program for this platform alone. */
export const runsHere = process.platform === 'linux' && process.arch === 'x64'

/** The program lies packed in an npm package; it's unpacked once, which takes some seconds. */
function unpack() {
  const program = '.cache/chromium-64'
  if (existsSync(program)) return program
  const packed = createRequire(import.meta.url).resolve('chrome-aws-lambda/bin/chromium.br')
  // The process id keeps two processes that unpack at the same time from writing to one file. The
  // rename then puts the finished program in place in one step, so that `existsSync` above never
  // finds half of it.
  const unfinished = `${program}.${process.pid}`
  mkdirSync('.cache', { recursive: true })
  writeFileSync(unfinished, brotliDecompressSync(readFileSync(packed)), { mode: 0o755 })
  renameSync(unfinished, program)
  return program
}

interface Message {
  id?: number
  method?: string
  params?: { exceptionDetails: { text: string; exception?: { description?: string } } }
  result?: { result: { value: unknown } }
}

/** A page of the old browser, driven over its debugging protocol: today's tools are too new for it. */
async function openPage(port: string, url: string) {
  const answer = await fetch(`http://127.0.0.1:${port}/json/new`)
  const { webSocketDebuggerUrl } = (await answer.json()) as { webSocketDebuggerUrl: string }
  const socket = new WebSocket(webSocketDebuggerUrl)
  await new Promise((opened, failed) => socket.on('open', opened).on('error', failed))

  const faults: string[] = []
  // Entries stay after their answer has come, because the next id is the size of the map plus 1.
  // Deleting them would give an id out twice.
  const asked = new Map<number, (message: Message) => void>()
  socket.on('message', (text) => {
    const message = JSON.parse(String(text)) as Message
    // Events have no id and so look up 0, which finds nothing, because ids start at 1.
    asked.get(message.id ?? 0)?.(message)
    if (message.method !== 'Runtime.exceptionThrown') return
    const { text: what, exception } = message.params!.exceptionDetails
    faults.push(exception?.description ?? what)
  })
  const send = (method: string, params = {}) =>
    new Promise<Message>((answered) => {
      const id = asked.size + 1
      asked.set(id, answered)
      socket.send(JSON.stringify({ id, method, params }))
    })

  // This must come before the navigation, or exceptions thrown while the page loads would not be
  // reported.
  await send('Runtime.enable')
  await send('Emulation.setDeviceMetricsOverride', {
    ...{ width: 375, height: 812 },
    ...{ deviceScaleFactor: 1, mobile: true },
  })
  // The answer doesn't wait until the page has finished loading, so callers have to ask for a text
  // repeatedly until it's there.
  await send('Page.navigate', { url })
  return {
    /** What the page threw. */
    faults,
    /** What stands at the first element that a selector finds. */
    async text(selector: string) {
      // The selector is put between single quotes and so must not contain any itself. If it finds
      // nothing, the text of the head is read, which spares an exception in the page.
      const found = `(document.querySelector('${selector}') || document.head).innerText`
      const { result } = await send('Runtime.evaluate', { expression: found })
      return result?.result.value
    },
  }
}

/** Starts Chromium 64, the oldest web view that the host still runs on. */
export async function launchOldest() {
  const profile = mkdtempSync(join(tmpdir(), 'chromium-64-'))
  const browser = spawn(unpack(), [
    '--headless',
    '--no-sandbox',
    '--disable-gpu',
    '--remote-debugging-port=0',
    `--user-data-dir=${profile}`,
  ])
  // With port 0 the system picks a free port, which is known only once the browser prints its
  // address.
  const port = await new Promise<string>((ready, failed) => {
    // The output may arrive in pieces that split the address, so the search runs over all the text
    // so far.
    let told = ''
    browser.stderr.on('data', (text) => {
      told += text
      const [, found] = /listening on ws:\/\/127\.0\.0\.1:(\d+)/.exec(told) ?? []
      if (found) ready(found)
    })
    // This also fires when `close` ends the browser, but then the promise is settled and the
    // rejection has no effect.
    browser.on('exit', () => failed(new Error(`Chromium 64 did not start:\n${told}`)))
  })
  return {
    open: (url: string) => openPage(port, url),
    async close() {
      browser.kill()
      // The browser may write to its profile until it has ended, so the directory is deleted only
      // after that.
      await new Promise((ended) => browser.on('exit', ended))
      rmSync(profile, { recursive: true, force: true })
    },
  }
}

export type OldestBrowser = Awaited<ReturnType<typeof launchOldest>>
