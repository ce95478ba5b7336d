import { minutesAgo, imageUrl } from '../data/common.ts'
import { createRandom } from '../random.ts'
import { times } from '../times.ts'
import {
  createComment,
  createId,
  MINUTE,
  viewerAt,
  type Comment,
  type Report,
  type Room,
} from './room.ts'

/** Texts of sample comments, which suit any live stream. */
const TEXTS = `来啦来啦，搬好小板凳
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

const MENTION_STYLE = 'color:#1767f5;'

/** Returns the HTML of a comment that mentions a user, in the format of the app's input bar. */
const createMention = (userId: string, name: string, text: string) =>
  `<p><span data-id="${userId}" data-username="${name}" style="${MENTION_STYLE}">@${name}</span> ${text}</p>`

/**
 * Returns fields that make some sample comments an image, a voice message, a reply to the previous comment,
 * or an answer by the editors. Returns `undefined` for ordinary comments.
 */
function createSpecialFields(
  room: Room,
  index: number,
  previousComment: Comment | undefined,
): Partial<Comment> | undefined {
  if (index % 19 === 7) {
    const resourceUrl = imageUrl('city/metro', `chat${room.id}-${index}`, 900, 1200)
    return { resourceType: 1, resourceUrl, resourceHeight: 1200, resourceWidth: 900 }
  }
  if (index % 23 === 11) {
    const resourceUrl = `https://stream.velmor.example/vod/chat${index}.mp3`
    return { resourceType: 2, resourceUrl, resourceLength: 14 }
  }
  if (index % 13 === 5 && previousComment?.content) {
    const { userId, userName, content, msgId } = previousComment
    return {
      content: createMention(userId, userName, '我也这么觉得'),
      replyUserName: '',
      citeMsgId: msgId,
      citeMsgContent: content,
    }
  }
  if (index % 17 === 9) {
    return { ...assistantOf(room), type: 2, content: `<p>${ANSWERS[index % ANSWERS.length]}</p>` }
  }
}

/** Returns the account with which the editors write comments. */
export const assistantOf = (room: Room) => ({
  userId: createId(room, 'host', 0),
  userName: '直播小助手',
  userHeadImg: imageUrl('icon/camera', `host${room.id}`, 120, 120),
})

/** Creates the sample comments of a new room, oldest first. */
export function createComments(room: Room, count: number) {
  const random = createRandom(`chat/${room.id}`)
  const firstText = Math.floor(random.between(0, TEXTS.length))
  let age = count * 0.8 // minutes
  const comments: Comment[] = []
  for (let index = 0; index < count; index++) {
    age -= random.between(0.2, 1.2)
    const comment = createComment({
      msgId: createId(room, 'comment', index),
      ...viewerAt(firstText + index * 7),
      content: `<p>${TEXTS[(firstText + index * 3) % TEXTS.length]}</p>`,
      createTime: minutesAgo(Math.max(age, 0.5)),
      ...createSpecialFields(room, index, comments.at(-1)),
    })
    if (comment.resourceType) comment.content = ''
    comments.push(comment)
  }
  return comments
}

/** Returns the HTML of one of the sample comments. */
export const commentTextAt = (index: number) => `<p>${TEXTS[(index * 11) % TEXTS.length]}</p>`

/** A sample report. `media` lists the subjects of its images, such as `city/street`, or is just `video`. */
export type ReportSample = [reporter: string, content: string, ...media: string[]]

/** Creates approved reports, oldest first. There are `interval` minutes between two reports. */
export const createReports = (room: Room, samples: ReportSample[], interval = 7): Report[] =>
  samples.map(([reporter, content, ...media], reportIndex) => {
    const isVideo = media[0] === 'video'
    return {
      id: room.id * 100 + reportIndex,
      reporter,
      content,
      type: isVideo ? 2 : 1,
      publishTime: Date.now() - (samples.length - reportIndex) * interval * MINUTE,
      auditStatus: 2,
      auditUserName: '值班编辑',
      resources: isVideo
        ? [
            {
              type: 2,
              path: 'https://stream.velmor.example/films/street.webm',
              coverImg: imageUrl('city/street', `report${room.id}-${reportIndex}`, 960, 540),
            },
          ]
        : media.map((subject, index) => {
            const [width, height] = index % 3 === 1 ? [600, 900] : [960, 640]
            const seed = `report${room.id}-${reportIndex}-${index}`
            return { type: 1, path: imageUrl(subject, seed, width!, height!), coverImg: '' }
          }),
    }
  })

/** Removes the field `isDeleted`, which only the mock server uses. */
export const toPublicReport = ({ isDeleted: _, ...report }: Report) => report

/** Creates images for an album of the photo wall. `firstIndex` keeps their ids unique in the room. */
export const createAlbum = (room: Room, subjects: string[], count: number, firstIndex = 0) =>
  times(count, (index) => {
    const [width, height] = [
      [800, 600],
      [600, 900],
      [700, 700],
    ][index % 3]!
    const subject = subjects[index % subjects.length]!
    const seed = `wall${room.id}-${firstIndex + index}`
    return {
      id: room.id * 1000 + firstIndex + index,
      imageUrl: imageUrl(subject, seed, width!, height!),
    }
  })
