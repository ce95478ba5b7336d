/*
 * Builds a question's share card, with the site's logo as the picture where the question offers
 * none.
 */
import type { ShareCard } from 'kit/app/share'
import { siteInfo } from 'kit/app/siteInfo'
import { isInHost } from 'kit/host/env'
import { escapeHtml, escapeStrayBrackets } from 'kit/html/markup'
import type { InquiryQuestion } from '#api/questions'
import { picturesOf } from '#components/annex/files'
import { isPublic } from '#components/question/privacy'
import { questionLink } from '#links'

/** How a question looks where it is shared. Of a private one the card tells nothing. */
export function questionCard(question: InquiryQuestion): ShareCard {
  const { id, title, content, annex } = question
  const link = isInHost() ? questionLink(id) : location.href
  const logo = siteInfo.value.logo ?? ''
  // Returns before the title, content or pictures can reach the card; of the question itself, only
  // the link remains.
  if (!isPublic(question)) return { title: '问政', desc: '', link, imgUrl: logo }
  return {
    title: escapeHtml(title),
    desc: escapeStrayBrackets(content),
    link,
    imgUrl: picturesOf(annex)[0] ?? logo,
  }
}
