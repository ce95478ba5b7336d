/*
 * Starts the mocks in development mode and prints the addresses to open and how to log in.
 */
import { accounts, smsCode } from '../mock/accounts.ts'
import { serve } from '../mock/serve.ts'
import { exitWithMessage } from './exitWithMessage.ts'

/**
 * A missing or non-numeric `PORT` becomes 0, since `Number` returns NaN for it.
 */
const port = Number(process.env.PORT) || 0
const mocks = await serve({ isDev: true, port }).catch((error) => {
  // Only a port in use gets the short message; other errors are thrown again with their details.
  if (error.code !== 'EADDRINUSE') throw error
  return exitWithMessage(`Port ${port} is in use. Set PORT to another one, or don't set it.`)
})
console.log(`
Mock phone:   ${mocks.phoneUrl}
Web pages:    ${mocks.webUrl}
              Log in as ${accounts[0]!.phone} with the code ${smsCode}.
Review desk:  ${mocks.webUrl}review/ approves or rejects what users write. Without a decision it is
              approved after a minute. Each edition has its own desk; the phone's settings link to it.
Live desk:    ${mocks.webUrl}desk/ starts and changes live streams.

Open them in Chrome, Edge or Firefox. Changes to a mini-app show at once. Press Ctrl+C to stop.`)
