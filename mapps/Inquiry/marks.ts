import { inject, provide, ref, type InjectionKey } from 'vue'
import { on } from 'kit/events'
import type { HttpFailure, ResultPair } from 'kit/http'
import { requireUser, user } from 'kit/user'
import { tellFailure } from 'kit/failures'

/** Gives what stands for a record now that somebody else reads. */
type Renew = (id: string) => Promise<object | undefined>
const renewKey: InjectionKey<Renew> = Symbol('renew')

/**
 * Loads records again for another reader: what they say of likes is the former one's. Gives what
 * `useMark` needs in the same component; those below find it by themselves.
 *
 * @param load settles when they are here
 * @param find gives one of them, as it stands then
 */
export function useMarkedRecords(
  load: () => Promise<unknown>,
  find: (id: string) => object | undefined,
): Renew {
  let loaded: Promise<unknown> = Promise.resolve()
  on('userChange', () => (loaded = load()))
  const renew: Renew = async (id) => {
    await loaded
    return find(id)
  }
  provide(renewKey, renew)
  return renew
}

interface Options<Thing, Told> {
  thing: () => Thing
  /** Whether the record says that the reader has done it. */
  isMarked: (thing: Thing) => boolean
  /** Does it or takes it back. */
  send: (thing: Thing, does: boolean) => Promise<ResultPair<Told>>
  /** Takes in what the server has done. */
  changed: (thing: Thing, does: boolean, told: Told) => void
  renew?: Renew
}

/**
 * Something that a reader likes with one tap and takes back with another. It does what the button
 * said: who had to log in first, and had liked it before, takes nothing back.
 */
export function useMark<Thing extends { id: string }, Told>({
  thing,
  isMarked,
  send,
  changed,
  renew = inject(renewKey, undefined),
}: Options<Thing, Told>) {
  const busy = ref(false)

  /** The record as it is for who has just logged in; nothing when it can't be had. */
  async function renewed(shown: Thing) {
    const fresh = (await renew?.(shown.id)) as Thing | undefined
    return fresh === shown ? undefined : fresh
  }

  async function change(shown: Thing, does: boolean): Promise<HttpFailure | undefined> {
    const isKnown = !!user.value.id
    const reader = await requireUser()
    if (!reader) return
    const current = isKnown ? shown : await renewed(shown)
    if (!current) return {}
    if (isMarked(current) === does) return
    const [told, error] = await send(current, does)
    if (reader.id !== user.value.id) return
    if (error) return error
    changed(current, does, told)
  }

  async function toggle() {
    if (busy.value) return
    busy.value = true
    const error = await change(thing(), !isMarked(thing()))
    busy.value = false
    if (error) tellFailure(error)
  }

  return { busy, toggle }
}
