import { waitBriefly } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { getStorage, setStorage } from 'kit/utils/storage'
import { qma } from '#host'

const KEPT = ['cloudAppId', 'cloudBaseUrl', 'O2OBaseUrl'] as const

type CloudInfo = Partial<Record<(typeof KEPT)[number], string>>

let told: () => void
const isTold = new Promise<void>((done) => {
  told = done
})

/** Asks the host for the edition's cloud settings. They are kept: the next start needs them sooner. */
export function readCloudInfo() {
  qma.qv.execCustomMethod('getCloudInfo', {
    success: (info: CloudInfo | null) => {
      if (info) for (const name of KEPT) setStorage(name, info[name] ?? '')
      told()
    },
  })
}

/** Address of the edition's shop site, empty until the host has told it. */
export const getO2OBaseUrl = () => getStorage('O2OBaseUrl') as string

/** Names the shop's tenant: the first label of its host. Nothing is stored at the first start. */
export async function getLesseeCode() {
  if (!getO2OBaseUrl() && isInHost()) await waitBriefly(isTold)
  return getO2OBaseUrl().split('.')[0]!.split('//')[1]
}
