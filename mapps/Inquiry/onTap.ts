import { defineAsyncComponent, watch, type AsyncComponentLoader, type Component } from 'vue'
import { areTextsDrawn } from 'kit/afterTexts'

const textsDrawn = new Promise<void>((done) => {
  watch(areTextsDrawn, (are) => are && done(), { immediate: true })
})

/**
 * What a tap opens on the first screen. Its code comes after the texts, not with the tap: by then the
 * network may have gone.
 */
export const onTap = <Part extends Component>(load: AsyncComponentLoader<Part>) =>
  defineAsyncComponent({
    loader: () => textsDrawn.then(load),
    onError: (_error, retry) => setTimeout(retry, 5000),
  })
