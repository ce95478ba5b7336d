import { isInHost } from 'kit/env'
import { escapeText } from 'kit/markup'
import type { ShareCard } from 'kit/share'
import type { InquiryPost, InquiryTopic } from '#api/posts'
import { communityLink } from '#links'

/** How a topic looks where it is shared. */
export const topicCard = ({ id, title, content = '', coverImg = '' }: InquiryTopic): ShareCard => ({
  title: escapeText(title),
  desc: escapeText(content),
  link: isInHost() ? communityLink('/pages/topicHome/topicHome', { topicId: id }) : location.href,
  imgUrl: coverImg,
})

export const postCard = ({ id, title, content = '' }: InquiryPost): ShareCard => ({
  title: escapeText(title),
  desc: escapeText(content),
  link: communityLink('/pages/postDetail/postDetail', { id }),
  imgUrl: '',
})
