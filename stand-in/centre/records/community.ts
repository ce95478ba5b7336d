import type { Edition } from '../../editions.ts'
import { createDice } from '../drawing/pen.ts'
import { idOf, minutesAgo, picture } from './common.ts'
import { perReader } from './memory.ts'
import { people, type Person } from './people.ts'

/** States of review, by the community's numbers. */
const PENDING = 1
const APPROVED = 2
const REJECTED = 3

const DAY = 24 * 60

/** What a post is about: a line, more words, what its pictures show and how many there are. */
const POSTS: [title: string, content: string, cover: string, files: number][] = [
  ['江边的晚霞', '下班路过，停下来看了十分钟，公交都错过了两班。', 'landscape/lake', 3],
  ['有人一起夜跑吗', '每周二四晚八点，滨江公园南门集合，配速不限。', 'city/river', 1],
  ['自己种的菜熟了', '阳台上三个泡沫箱，够一家人吃两顿。', 'food/greens', 5],
  ['求推荐靠谱的修鞋师傅', '鞋跟掉了，跑了两条街没找到。', '', 0],
  ['这家面馆回来了！', '老板说歇业装修，结果真的只是换了盏灯。', 'food/noodles', 2],
  ['雨后的老街', '青石板亮亮的，猫也出来了。', 'city/street', 4],
  ['周末去茶山走了一圈', '山路修好了，老人孩子都能走，记得带水。', 'landscape/tea', 9],
  ['小区门口的路灯坏了三天', '已经打过热线，师傅说今晚来修，顺便夸一下接线的姑娘。', '', 0],
  ['捡到一串钥匙', '在图书馆二楼靠窗的位置，已交到服务台。', 'product/books', 1],
  ['孩子第一次上台', '紧张得忘了词，台下的人一起帮他唱完了。', 'product/headphones', 2],
  ['早市的鱼', '六点之前去，鲫鱼 <10 元/斤>，最新鲜。', 'food/fish', 3],
  ['二手书交换', '三十多本小说，换什么都行，不换也可以借。', 'product/books', 4],
]

const VOTES: Record<number, [question: string, ...options: string[]]> = {
  1: ['你最常去哪里跑步？', '滨江步道', '体育场', '小区里转圈', '还没开始跑'],
  4: ['吃面要不要加香菜？', '要', '不要'],
  6: ['下个周末去哪座山？', '茶山', '南山', '在家躺着'],
}
/** On this one nobody has voted yet. */
const UNVOTED = 6

const TOPICS: [name: string, about: string, cover: string][] = [
  ['随手拍家乡', '街角、田埂、窗外，都是家乡的样子。', 'landscape/village'],
  ['一碗人间烟火', '晒晒你今天吃了什么。', 'food/noodles'],
  ['邻里互助', '谁家有事，大家搭把手。', 'city/street'],
  ['阳台上的春天', '种花种菜，欢迎交流。', 'product/plant'],
  ['跑起来', '约跑、晒路线、互相鼓励。', 'city/river'],
  ['旧物新生', '闲置交换，物尽其用。', 'product/books'],
]

const PLACES = ['滨江公园', '老街十字路口', '', '东门菜市场', '']
const PLATES = ['城市生活', '美食圈', '亲子圈']

export const topicsOf = ({ siteId }: Edition) =>
  TOPICS.map(([topicName, topicContent, cover], at) => ({
    topicId: idOf(`${siteId}/topic/${at}`),
    ...{ topicName, topicContent, coverImg: picture(cover, `topic${at}`, 400, 300) },
    contentNum: at === 5 ? 0 : 36 + at * 57,
  }))

function begin(site: Edition, author: Person) {
  const dice = createDice(`${site.siteId}/${author.id}`)
  const first = Math.floor(dice.between(0, POSTS.length))
  const topics = topicsOf(site)
  return POSTS.map((_, nth) => {
    const at = (first + nth * 5) % POSTS.length
    const [title, content, cover, count] = POSTS[at]!
    const id = idOf(`${site.siteId}/post/${author.id}/${at}`)
    const [voteContent = '', ...options] = VOTES[at] ?? []
    const cut = (file: number, width: number) =>
      picture(cover, `${id}${file}`, width, (width / 4) * 3)
    const isVideo = at % 6 === 5
    const state = nth === 0 ? PENDING : nth === 4 ? REJECTED : APPROVED
    return {
      ...{ id, userId: author.id, title, content, state, voteContent },
      publishTime: minutesAgo(nth * 2.3 * DAY + dice.between(20, 900)),
      reason: state === REJECTED ? '图片不清晰，请重新拍摄后发布' : '',
      topicInfo: nth % 2 ? [] : [topics[at % topics.length]!],
      files: Array.from({ length: isVideo ? 1 : count }, (_, file) => ({
        fileType: isVideo ? 2 : 1,
        path: isVideo ? `https://stream.velmor.example/vod/${id}.mp4` : cut(file, 1200),
        path_s: cut(file, 400),
        coverImg: cut(file, 960),
      })),
      votes: options.map((optionName, option) => ({
        ...{ optionId: `${id.slice(0, 8)}${option}`, optionName },
        count: at === UNVOTED ? 0 : Math.floor(dice.between(1, 60)),
      })),
      address: PLACES[at % PLACES.length]!,
      plateName: nth % 3 ? PLATES[at % PLATES.length]! : '',
      commentCount: Math.floor(dice.between(0, 5) ** 2),
    }
  })
}
export type Post = ReturnType<typeof begin>[number]

/** Everything that somebody posted, newest first. */
export const postsBy = perReader((site, userId): Post[] => {
  const author = people.find(({ id }) => id === userId)
  return author ? begin(site, author) : []
})

export const findPost = (site: Edition, id: unknown) =>
  people.flatMap((person) => postsBy(site, person.id)).find((post) => post.id === id)

/** Ids of the people that a reader follows. */
export const friendsOf = perReader(
  (_, userId) => new Set(userId ? people.slice(6, 9).map(({ id }) => id) : []),
)

/** Who voted, as post and reader. */
export const voters = new Set<string>()

const SAID =
  `在哪里呀？求定位 拍得真好，可以当壁纸了 我也想去，周末约一个？ 师傅电话方便发我一下吗 这家我从小吃到大
  已经收藏，谢谢分享 哈哈哈笑到我了 下次叫上我 原来不止我一个人这么想 支持一下`.split(/\s+/)

/** Comments that go from one to another: `who` wrote them, on a post or a comment of `whom`. */
export function talkOf(site: Edition, userId: string, isWriter: boolean) {
  const dice = createDice(`${userId}/${isWriter}`)
  const own = people.find(({ id }) => id === userId)
  if (!own) return []
  return SAID.map((content, at) => {
    const other = dice.pick(people.filter((person) => person !== own))
    const [who, whom] = isWriter ? [own, other] : [other, own]
    const post = dice.pick(postsBy(site, whom.id))
    const onPost = at % 3 < 2
    return {
      id: idOf(`${userId}/${isWriter}/${at}`),
      ...{ userId: who.id, userName: who.name, userImg: who.portrait, content },
      createtime: minutesAgo(at * 1.7 * DAY + dice.between(3, 700)),
      state: isWriter && at < 3 ? [PENDING, REJECTED, APPROVED][at]! : APPROVED,
      type: onPost ? 1 : 2,
      contentId: post.id,
      title: post.title,
      superContent: onPost ? '' : dice.pick(SAID),
      replyUserName: whom.name,
    }
  })
}
