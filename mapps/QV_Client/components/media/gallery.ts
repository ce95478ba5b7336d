/** Shows pictures over the whole window, one at a time; the last is followed by the first. */
export async function showGallery(images: string[], startPosition: number) {
  const { showImagePreview } = await import('./galleryControl')
  showImagePreview({ images, startPosition, loop: true, showIndex: true })
}
