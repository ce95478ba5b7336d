import { accounts, smsCode } from '../mock/accounts.ts'
import { serve } from '../mock/serve.ts'
import { fail } from './fail.ts'

const port = Number(process.env.PORT) || 0
const standIns = await serve({ apps: 'live', port }).catch((error) => {
  if (error.code !== 'EADDRINUSE') throw error
  return fail(`Port ${port} is taken. Name another one in the setting PORT, or none at all.`)
})
console.log(`
The phone:    ${standIns.phone}
In a browser: ${standIns.web}
              Log in there as ${accounts[0]!.phone} with the code ${smsCode}.
The editors:  ${standIns.web}review/ decides on what people write there, which otherwise passes
              after a minute. The phone's settings lead to its own.

Open them in Chrome, Edge or Firefox. Changes to a mini-app show at once. Ctrl+C ends it.`)
