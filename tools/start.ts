import { serve } from '../stand-in/serve.ts'

const standIns = await serve({ apps: 'live', port: Number(process.env.PORT) || 0 })
console.log(`
The phone:  ${standIns.phone}

Open it in Chrome, Edge or Firefox. Changes to a mini-app show at once. Ctrl+C ends it.`)
