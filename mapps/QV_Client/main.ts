import '#connect'
import { VelmorClient } from 'kit/signing'
import { askForHome } from '#components/feed/ahead'
import { qv } from '#host'
import { launch } from '#launch'

VelmorClient.init({
  qv,
  clientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
  userIdSource: 'userAgent',
})

// What pages wait for is asked for before their code has arrived.
launch()
if (/^(#\/?(\?.*)?|#\/pages\/(index|home)\/index.*)?$/.test(location.hash)) askForHome()
import('#view')
