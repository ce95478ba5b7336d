/**
 * Returns the URL of an image. Paths that start with "/static/" belong to the app and become relative to
 * the folder that it is published in; other URLs stay as they are.
 */
export const staticUrl = (path: string) =>
  path.replace(/^\.?\/(?=static\/)/, import.meta.env.BASE_URL)
