/*
 * Sets the states of page parts by hand and checks which of them are retried when another one
 * recovers. Each part has its own effect scope, so it can be removed alone. The set of failed
 * parts belongs to the imported module: a part left failed by one test could be retried in the
 * next.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { retryTogether } from './retryTogether'
import type { LoadStatus } from './useLoad'

function createPart() {
  const state = ref<LoadStatus>('loading')
  const retry = vi.fn()
  const scope = effectScope()
  scope.run(() => retryTogether(() => state.value, retry))
  async function change(newState: LoadStatus) {
    state.value = newState
    await nextTick()
  }
  return { retry, change, remove: () => scope.stop() }
}

test('when a part of a page loads after an error, the others that have failed are retried once', async () => {
  const [header, footer, list, removed, healthy] = [
    createPart(),
    createPart(),
    createPart(),
    createPart(),
    createPart(),
  ]
  await healthy.change('ready')
  await header.change('failed')
  await footer.change('failed')
  await list.change('failed')
  await removed.change('failed')
  removed.remove()

  await header.change('loading')
  expect(list.retry).not.toHaveBeenCalled()
  // Both recover in one flush, so a single retry is planned, and `footer` has left the set before
  // it runs.
  await Promise.all([header.change('ready'), footer.change('ready')])
  expect(list.retry).toHaveBeenCalledOnce()
  await list.change('loading')
  await list.change('ready')
  for (const part of [header, footer, removed, healthy]) expect(part.retry).not.toHaveBeenCalled()
})

test('two parts that load and then fail again do not retry each other forever', async () => {
  const [video, otherVideo] = [createPart(), createPart()]
  await video.change('failed')
  await otherVideo.change('failed')
  await video.change('ready')
  expect(otherVideo.retry).toHaveBeenCalledOnce()
  await video.change('failed')
  // The retry above cleared the failure of `otherVideo`, so its success sets off nothing, although
  // `video` is in the set again.
  await otherVideo.change('ready')
  expect(video.retry).not.toHaveBeenCalled()
})
