import { createApp } from 'vue'

let isOpen = false

/**
 * Shows images in full screen, one at a time. Swiping past the last image leads to the first one again.
 * Does nothing if a gallery is already open.
 *
 * @example
 * // <button v-for="(url, index) in urls" :key="url" @click="openGallery(urls, index)">…</button>
 */
export async function openGallery(images: string[], startIndex = 0) {
  if (isOpen) return
  isOpen = true
  const { default: Gallery } = await import('./Gallery.vue').catch((error: unknown) => {
    isOpen = false
    throw error
  })
  // Remove the focus from the clicked image. Otherwise, keys such as Enter would click the image again.
  const opener = document.activeElement as HTMLElement | null
  opener?.blur()
  const container = document.body.appendChild(document.createElement('div'))
  const gallery = createApp(Gallery, {
    images,
    startIndex,
    onClosed() {
      gallery.unmount()
      container.remove()
      isOpen = false
      opener?.focus({ preventScroll: true })
    },
  })
  gallery.mount(container)
}
