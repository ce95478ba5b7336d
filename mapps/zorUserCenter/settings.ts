import { computed, ref, shallowRef } from 'vue'
import { promisify, retryIfSilent, type CloudInfo } from 'kit/host'
import { getStorage, setStorage } from 'kit/utils/storage'
import { qv } from '#host'
import { reader } from '#reader'

const NAMES = ['cloudAppId', 'cloudAppKey', 'cloudBaseUrl', 'O2OBaseUrl'] as const

const keyOf = (name: string) => `zorUserCenter_${name}`

const stored = () => Object.fromEntries(NAMES.map((name) => [name, getStorage(keyOf(name))]))

/** Where the edition's cloud platform is, and by what it knows the app; empty until the host tells. */
export const cloud = shallowRef(stored() as unknown as CloudInfo)

/** Whether an app store is looking at the app: some things aren't shown then. */
export const isInReview = ref(false)

/** Whether what belongs to a reader is shown: somebody is logged in, and no app store is looking. */
export const showsOwn = computed(() => !!reader.value && !isInReview.value)

function keepCloud(told?: Partial<CloudInfo>) {
  if (!told) return
  for (const name of NAMES) setStorage(keyOf(name), String(told[name] ?? ''))
  cloud.value = stored() as unknown as CloudInfo
}

/** Asks the host for all this. What it tells later than others wait for counts, too. */
export async function loadSettings() {
  await Promise.all([
    retryIfSilent(() =>
      promisify<CloudInfo>((success) => qv.execCustomMethod('getCloudInfo', { success })),
    ).then(keepCloud),
    retryIfSilent(() =>
      promisify<{ isChecking?: boolean }>((success) =>
        qv.execCustomMethod('appStoreChecking', { success }),
      ),
    ).then((answer) => {
      isInReview.value = answer?.isChecking === true
    }),
  ])
}
