import { minutesAgo, picture } from '../data/common.ts'
import { createDice, times } from '../images/pen.ts'
import { MINUTE, newId, toComment, viewer, type Comment, type Report, type Room } from './room.ts'

/** What people say while they watch, whatever it is. */
const LINES = `来啦来啦，搬好小板凳
画面好清楚，点赞
主播辛苦了！
在外地也能看到家乡，真好
这个机位选得好
刚下班，赶上了吗？
我妈也在看，让我替她问声好
刚才那段能不能回放？
太热闹了，明天带孩子去现场
👍👍👍
声音有点小，能调大一点吗
记者问得好，正想知道这个
认出来了，那是我们小区门口
哈哈哈哈这位大爷太有意思了
冷不冷呀，多穿点
终于等到了
风好大，话筒都在响
这里小时候常来，变化真大
支持本地直播，多搞几场
隔壁市的路过看一眼
请问几点结束？
能讲讲怎么坐车过去吗
路上堵不堵？准备出发了
志愿者们辛苦了
看得想家了
为家乡加油！
第一次看直播，很有意思
字幕能再大一点就好了，老人看不清
转到家人群里了，大家都在看
那个红围巾的小姑娘好可爱
原来幕后是这样的，长见识了
这个季节最美，没有之一
求主播往左边拍一拍
人真多，注意安全
刚刚看到我同学了！
网络有点卡，刷新一下就好了
比电视上好看
已经预约了下一场
明年这个时候我也要回去
给现场的工作人员鼓掌`.split('\n')

const ANSWERS = [
  '感谢关注！直播预计持续到今晚八点，回放随后上线。',
  '现场已设置接驳车，每十五分钟一班，在南广场上车。',
  '您的问题我们转给了现场记者，稍后为您解答。',
]

const COLOUR = 'color:#1767f5;'

/** A comment that names somebody, as the input bar writes it. */
const mention = (userId: string, name: string, text: string) =>
  `<p><span data-id="${userId}" data-username="${name}" style="${COLOUR}">@${name}</span> ${text}</p>`

/** One of the kinds that are rarer than plain text. */
function special(
  room: Room,
  at: number,
  before: Comment | undefined,
): Partial<Comment> | undefined {
  if (at % 19 === 7) {
    const resourceUrl = picture('city/metro', `chat${room.id}-${at}`, 900, 1200)
    return { resourceType: 1, resourceUrl, resourceHeight: 1200, resourceWidth: 900 }
  }
  if (at % 23 === 11) {
    const resourceUrl = `https://stream.velmor.example/vod/chat${at}.mp3`
    return { resourceType: 2, resourceUrl, resourceLength: 14 }
  }
  if (at % 13 === 5 && before?.content) {
    const { userId, userName, content, msgId } = before
    return {
      content: mention(userId, userName, '我也这么觉得'),
      replyUserName: '',
      citeMsgId: msgId,
      citeMsgContent: content,
    }
  }
  if (at % 17 === 9) {
    return { ...host(room), type: 2, content: `<p>${ANSWERS[at % ANSWERS.length]}</p>` }
  }
}

/** Under which the editors speak. */
export const host = (room: Room) => ({
  userId: newId(room, 'host', 0),
  userName: '直播小助手',
  userHeadImg: picture('icon/camera', `host${room.id}`, 120, 120),
})

/** What was said before anybody opened the room, the oldest first. */
export function chatter(room: Room, count: number) {
  const dice = createDice(`chat/${room.id}`)
  const start = Math.floor(dice.between(0, LINES.length))
  let minutes = count * 0.8
  const comments: Comment[] = []
  for (let at = 0; at < count; at++) {
    minutes -= dice.between(0.2, 1.2) // about as long as the live has been on
    const msgId = newId(room, 'comment', at)
    comments.push(
      toComment({
        msgId,
        ...viewer(start + at * 7),
        content: `<p>${LINES[(start + at * 3) % LINES.length]}</p>`,
        createTime: minutesAgo(Math.max(minutes, 0.5)),
        ...(special(room, at, comments.at(-1)) as object),
      }),
    )
    const added = comments.at(-1)!
    if (added.resourceType) added.content = ''
  }
  return comments
}

/** Somebody's next line, for a room in which people go on talking. */
export const nextLine = (at: number) => `<p>${LINES[(at * 11) % LINES.length]}</p>`

/** What reporters wrote: a text and pictures, or "film" for one. */
export type Story = [reporter: string, content: string, ...media: string[]]

/** The reports of a live, the last of them the newest; some minutes lie between them. */
export const toReports = (room: Room, stories: Story[], gap = 7): Report[] =>
  stories.map(([reporter, content, ...media], at) => {
    const isFilm = media[0] === 'film'
    return {
      id: room.id * 100 + at,
      reporter,
      content,
      type: isFilm ? 2 : 1,
      publishTime: Date.now() - (stories.length - at) * gap * MINUTE,
      auditStatus: 2,
      auditUserName: '值班编辑',
      resources: isFilm
        ? [
            {
              type: 2,
              path: 'https://stream.velmor.example/films/street.webm',
              coverImg: picture('city/street', `report${room.id}-${at}`, 960, 540),
            },
          ]
        : media.map((what, nth) => {
            const [width, height] = nth % 3 === 1 ? [600, 900] : [960, 640]
            const path = picture(what, `report${room.id}-${at}-${nth}`, width!, height!)
            return { type: 1, path, coverImg: '' }
          }),
    }
  })

/** A report as files and messages have it. */
export const toPublished = ({ isDeleted: _, ...report }: Report) => report

export const picturesOf = (room: Room, kinds: string[], count: number, from = 0) =>
  times(count, (at) => {
    const sides = [
      [800, 600],
      [600, 900],
      [700, 700],
    ][at % 3]!
    const what = kinds[at % kinds.length]!
    const imageUrl = picture(what, `wall${room.id}-${from + at}`, sides[0]!, sides[1]!)
    return { id: room.id * 1000 + from + at, imageUrl }
  })
