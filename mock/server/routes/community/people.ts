import type { Edition } from '../../../editions.ts'
import { done, holds, listOf, sorry, wholeList } from '../../data/community/answers.ts'
import { findComment } from '../../data/community/comments.ts'
import { storeUpload } from '../../data/community/files.ts'
import { fansOf, friendsOf } from '../../data/community/follows.ts'
import { APPROVED, findPost, postsBy } from '../../data/community/posts.ts'
import { changeProfile, profileOf, typeOf } from '../../data/community/profiles.ts'
import { followedTopics } from '../../data/community/topics.ts'
import { findPerson, people } from '../../data/people.ts'
import { praisedBy } from '../../data/reactions.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const missing = new Refusal('用户不存在')

/** Ids of all that the reader follows and praised; of nothing for nobody. */
const tellMarks = signed((call) => {
  const reader = readerOf(call)
  const praised = [...praisedBy(call.site!, reader)]
  const isPost = (id: string) => findPost(call.site!, id) !== undefined
  return {
    ...done,
    attentionUserList: [...friendsOf(call.site!, reader)],
    attentionTopicList: [...followedTopics(call.site!, reader)],
    praiseContentList: praised.filter(isPost),
    praiseCommentList: praised.filter((id) => findComment(call.site!, id)),
  }
})

function tellPerson(call: Call) {
  const { site } = call
  const userId = readerOf(call)
  if (!findPerson(site!, userId)) return sorry('用户不存在')
  const profile = profileOf(site!, userId)
  if (!Object.values(profile).some(Boolean)) return { ...done, obj: null } // never came here
  return {
    ...done,
    obj: {
      id: userId,
      userId,
      ...profile,
      userType: typeOf(userId),
      contentNum: postsBy(site!, userId).filter(({ state }) => state === APPROVED).length,
      focusOnCount: friendsOf(site!, userId).size,
      fansCount: fansOf(site!, userId).length,
    },
  }
}

/** Longest name that fits. */
const NAME = 20

/** Changes what a form names, and leaves the rest. */
const change = personal((call) => {
  const { userName, headimg, personalitySignature, sex, birthtime } = call.form
  if (String(userName ?? '').length > NAME) return sorry('用户名过长')
  const changes = {
    userName,
    headImg: headimg,
    content: personalitySignature,
    birthtime,
    sex: sex === undefined ? undefined : Number(sex),
  }
  const given = Object.entries(changes).filter(([, value]) => value !== undefined)
  changeProfile(call.site!, readerOf(call), Object.fromEntries(given))
  return done
})

const follow = (name: string, does: boolean) =>
  personal((call) => {
    const id = String(call.form[name])
    if (!findPerson(call.site!, id)) return missing
    if (id === readerOf(call)) return sorry('不能关注自己')
    const friends = friendsOf(call.site!, readerOf(call))
    if (does) friends.add(id)
    else friends.delete(id)
    return done
  })

/** Somebody in the words of the lists of followers. */
const followed = (site: Edition) => (userId: string) => {
  const { userName: username, headImg: headimg, content: comment } = profileOf(site, userId)
  return { userId, username, headimg, comment }
}

/** Somebody in the words of the search. */
const found = (site: Edition) => (userId: string) => {
  const { userName, headImg, content: comment } = profileOf(site, userId)
  return { userId, userName, headImg, comment }
}

const search = ({ site, form }: Call) => {
  const ids = people
    .map(({ id }) => id)
    .filter((id) => holds(profileOf(site!, id).userName, form.keywords))
  return listOf(ids, form, found(site!))
}

/** Kinds of uploads, by the numbers of the forms; posts count otherwise. */
const FILM = '1'

const upload = async ({ form: { file, fileType } }: Call) =>
  file instanceof Blob
    ? wholeList([await storeUpload(file, fileType === FILM)])
    : new Refusal('缺少文件')

const PAGE = 'pageNum pageSize'

/** The people of the community and what they follow. */
export default {
  'GET /cityapi/common/getCityPraisesAndAttention': tellMarks,
  'POST /cityapi/common/getCityPraisesAndAttention': tellMarks,

  'POST /cityapi/personal/theThirdDetails': signed(tellPerson),
  'POST /cityapi/personal/updateSignature': signed(change),
  'POST /cityapi/personal/storage': signedWith('headimg', change),

  'POST /cityapi/attention/attentionUser': signedWith(
    'targetUserIds',
    follow('targetUserIds', true),
  ),
  'POST /cityapi/attention/cancelAttentionUser': signedWith(
    'targetUserId',
    follow('targetUserId', false),
  ),
  'POST /cityapi/personal/yesNoFocusOn': signedWith('targetUserId', (call) => ({
    ...done,
    obj: friendsOf(call.site!, readerOf(call)).has(String(call.form.targetUserId)) ? 1 : 0,
  })),
  'POST /cityapi/personal/getMyAttentionUser': signedWith(
    PAGE,
    personal((call) => {
      const friends = [...friendsOf(call.site!, readerOf(call))].reverse()
      return listOf(friends, call.form, followed(call.site!))
    }),
  ),
  'POST /cityapi/personal/getMyFansList': signedWith(
    PAGE,
    personal((call) => listOf(fansOf(call.site!, readerOf(call)), call.form, followed(call.site!))),
  ),
  'POST /cityapi/attention/getRecommendUsers': signed((call) => {
    const friends = friendsOf(call.site!, readerOf(call))
    const others = people.map(({ id }) => id).filter((id) => id !== readerOf(call))
    return wholeList(
      others
        .filter((id) => !friends.has(id))
        .slice(0, 10)
        .map(found(call.site!)),
    )
  }),
  'POST /cityapi/home/getIndexUserList': signedWith(`${PAGE} keywords`, search),

  'POST /cityapi/common/uploadFile': signedWith('fileType infoType', personal(upload)),
  'POST /cityapi/common/uploadImage': signed(upload),
  'POST /cityapi/common/isClose': signed(() => ({ ...done, obj: 0 })),
  'POST /cityapi/common/getCloseDetail': signed(() => ({ ...done, obj: { type: 1 } })),
} satisfies Family
