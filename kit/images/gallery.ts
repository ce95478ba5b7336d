import { createApp } from 'vue'

let isOpen = false

/** Shows pictures over the whole window, one at a time; the last is followed by the first. */
export async function openGallery(images: string[], start = 0) {
  if (isOpen) return
  isOpen = true
  const { default: Gallery } = await import('./Gallery.vue').catch((error: unknown) => {
    isOpen = false
    throw error
  })
  // Keys work in the gallery, not on the picture that opened it.
  const opener = document.activeElement as HTMLElement | null
  opener?.blur()
  const place = document.body.appendChild(document.createElement('div'))
  const gallery = createApp(Gallery, {
    images,
    start,
    onClosed() {
      gallery.unmount()
      place.remove()
      isOpen = false
      opener?.focus({ preventScroll: true })
    },
  })
  gallery.mount(place)
}
