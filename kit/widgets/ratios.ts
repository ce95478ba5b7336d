import { reactive } from 'vue'

/** Width by height of pictures that were seen: rows that come back into a list are as high as before. */
export const ratios = reactive(new Map<string, number>())

export function keepRatio(src: string, { naturalWidth, naturalHeight }: HTMLImageElement) {
  if (naturalWidth && naturalHeight) ratios.set(src, naturalWidth / naturalHeight)
}
