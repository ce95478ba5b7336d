/*
 * Builds the cards with which topics and posts are shared, escaping their titles and texts as
 * HTML.
 */
import type { ShareCard } from 'kit/app/share'
import { isInHost } from 'kit/host/env'
import { escapeHtml } from 'kit/html/markup'
import type { InquiryPost, InquiryTopic } from '#api/posts'
import { communityLink } from '#links'

/** How a topic looks where it is shared. */
export const topicCard = ({ id, title, content = '', coverImg = '' }: InquiryTopic): ShareCard => ({
  title: escapeHtml(title),
  desc: escapeHtml(content),
  link: isInHost() ? communityLink('/pages/topicHome/topicHome', { topicId: id }) : location.href,
  imgUrl: coverImg,
})

/**
 * Unlike a topic, a post gets its community link outside the host too, and its card never has a
 * picture.
 */
export const postCard = ({ id, title, content = '' }: InquiryPost): ShareCard => ({
  title: escapeHtml(title),
  desc: escapeHtml(content),
  link: communityLink('/pages/postDetail/postDetail', { id }),
  imgUrl: '',
})
