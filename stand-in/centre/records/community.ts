/** What journeys look up in the community. */
export { postsBy } from './city/posts.ts'
