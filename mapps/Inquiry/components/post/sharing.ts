import type { ShareCard } from 'kit/app/share'
import { isInHost } from 'kit/host/env'
import { escapeText } from 'kit/html/markup'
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
