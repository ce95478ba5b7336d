/**
 * Returns the URL of an image. Paths that start with "/static/" become relative to the folder in which the
 * app is published. Other URLs stay as they are.
 */
export const staticUrl = (path: string) =>
  path.replace(/^\.?\/(?=static\/)/, import.meta.env.BASE_URL)
