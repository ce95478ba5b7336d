/** How far a post has come. It waits for review until it has one of these. */
export const APPROVED = 2
export const REJECTED = 3
export const OFFLINE = 4
