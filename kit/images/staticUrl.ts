/**
 * Address of a picture: "/static/…" names one that the app brings along, wherever its folder is
 * published; a full address stays as it is.
 */
export const staticUrl = (path: string) =>
  path.replace(/^\.?\/(?=static\/)/, import.meta.env.BASE_URL)
