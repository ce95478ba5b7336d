import { createApp } from 'vue'

/** Shows pictures over the whole window, one at a time; the last is followed by the first. */
export async function showGallery(images: string[], start = 0) {
  const { default: Gallery } = await import('./widgets/Gallery.vue')
  const place = document.body.appendChild(document.createElement('div'))
  const gallery = createApp(Gallery, {
    images,
    start,
    onClosed() {
      gallery.unmount()
      place.remove()
    },
  })
  gallery.mount(place)
}
