/** Routes that the host and other pages open and that nobody has described yet. They say so. */
export const unbuiltRoutes = ['/pages/rownel-video/index']
