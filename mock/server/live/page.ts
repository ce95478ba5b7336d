/*
 * Produces the markup for choosing a live room and for steering one. The list takes its rooms from
 * `showcase`, and each entry leads to that room's desk. On the desk, each button holds the name of
 * a `Desk` action and a JSON array of what to give it. A script in the page handles clicks for the
 * whole document, ignores targets without an action, fills in the typed text and posts to the
 * current path followed by the action. Whatever carries out the action must therefore accept a
 * body with the array under `given`; the page reads only the status of the answer.
 */
import type { Edition } from '../../editions.ts'
import { roomAddress } from '../data/lives.ts'
import { escape } from '../html.ts'
import { deskPage } from '../review/page.ts'
import type { Desk } from './producer.ts'
import type { Room } from './room.ts'
import { showcase } from './rooms.ts'

/** An action of the desk with what it is given; a text field stands before those that need one. */
type Button = [label: string, action: keyof Desk, ...given: unknown[]]

/** Stands for what is typed into the field. */
const TYPED = '$typed'

/**
 * Sections and buttons appear in the order written here. Action names are checked against `Desk`,
 * but their arguments are `unknown`, so the compiler won't notice a wrong one. They travel as JSON
 * and must survive that. For example, the report that appears a minute later is stored as
 * `["$typed",{"ahead":60}]`; with "Hi" in the field, the page sends `["Hi",{"ahead":60}]`. An
 * entry without arguments sends an empty array, which is how `announce` is called to take a
 * bulletin down.
 */
const BUTTONS: Record<string, Button[]> = {
  直播: [
    ['开播', 'start'],
    ['开播，画面晚 30 秒', 'start', 30],
    ['暂停画面', 'pause'],
    ['恢复画面', 'resume'],
    ['结束', 'end'],
    ['结束并生成回看', 'end', '全程回看'],
    ['下线', 'goOffline'],
    ['改标题为…', 'configure', { title: TYPED }],
    ['有人进来', 'enter'],
  ],
  会场: [
    ['隐藏第一个', 'hideScene', 1],
    ['显示第一个', 'showScene', 1],
    ['隐藏第二个', 'hideScene', 2],
    ['显示第二个', 'showScene', 2],
    ['第二个设为主会场', 'setMainScene', 2],
    ['高清', 'setQuality', 2],
    ['原画', 'setQuality', 1],
    ['延时', 'setDelay', true],
    ['不延时', 'setDelay', false],
  ],
  聊天: [
    ['观众说…', 'comment', TYPED],
    ['小助手说…', 'answer', TYPED],
    ['置顶最新一条', 'pin'],
    ['取消置顶', 'unpin'],
    ['全员禁言', 'muteAll', true],
    ['解除禁言', 'muteAll', false],
    ['公告…', 'announce', TYPED],
    ['撤下公告', 'announce'],
    ['大家聊起来', 'talk', 30],
    ['安静', 'talk', 0],
  ],
  图文: [
    ['发报道…', 'report', TYPED],
    ['一分钟后发布…', 'report', TYPED, { ahead: 60 }],
    ['删除最新一条', 'removeReport'],
    ['照片墙加三张', 'addPictures'],
  ],
  互动: [
    ['发红包', 'sendPacket'],
    ['发红包（要验证）', 'sendPacket', { captchaSwitch: 1 }],
    ['红包雨', 'sendRain'],
    ['一分钟后开抢', 'announcePacket', 60],
    ['一分钟后红包雨', 'announcePacket', 60, true],
    ['发活动', 'publishActivity'],
    ['撤活动', 'withdrawActivity'],
    ['发优惠券', 'pushCoupon'],
    ['撤优惠券', 'withdrawCoupon'],
    ['聊天里的提示…', 'notify', TYPED],
    ['评论抽奖', 'startLottery'],
    ['开奖', 'endLottery'],
  ],
  商品和职位: [
    ['开商品', 'showShop', true],
    ['关商品', 'showShop', false],
    ['讲解第一件', 'explainGoods', 1],
    ['讲解第二件', 'explainGoods', 2],
    ['结束讲解', 'explainGoods', 0],
    ['开职位', 'showJobs', true],
    ['关职位', 'showJobs', false],
    ['讲解第一个职位', 'explainJob', 1],
    ['结束讲解职位', 'explainJob', 0],
  ],
  出问题: [
    ['断网', 'drop'],
    ['说胡话', 'talkNonsense'],
    ['积压一百条', 'flood', 100],
  ],
}

/** Where a room opens: in the phone that lies on the same port, and in this browser. */
function linksOf(room: Room, site: Edition, phone: string) {
  // Depends on the site as well as the room, so the same room gets its link for whichever edition
  // the desk is shown for.
  const address = roomAddress(site, room.id)
  // `phone` is a host, with its port if it needs one, and no scheme. Encoding keeps the `?`, `&`
  // and `#` of the room's address inside the `open` parameter; otherwise the phone's page would
  // take what follows them as its own query or fragment.
  const inPhone = `http://${phone}/?open=${encodeURIComponent(address)}`
  // Finished markup, to be placed in a page without escaping. `listRooms` and `showDesk` each add
  // a further link after it, so the result stays a plain run of links with no element around it.
  return `<a href="${inPhone}" target="_blank">在手机里打开</a>
    <a href="${address}" target="_blank">在浏览器里打开</a>`
}

/** All rooms that are there to be tried. */
export const listRooms = (site: Edition, phone: string) =>
  deskPage(
    '直播间',
    `<h1>直播间</h1>
  <p>每个直播间都有导播台：在那里开播、发评论、发红包，也可以断网。</p>
  ${showcase()
    .map(
      (
        room,
      ) => `<article><b>${escape(room.detail.title)}</b><p>${room.id}　${escape(room.about)}</p>
    ${linksOf(room, site, phone)} <a href="/desk/${room.id}">导播台</a></article>`,
    )
    .join('')}`,
  )

/** The producer's desk of one room. */
export const showDesk = (room: Room, site: Edition, phone: string, managers: string) =>
  deskPage(
    `导播台 ${room.id}`,
    `<h1>${escape(room.detail.title)}</h1>
  <p>${room.id}　${escape(room.about)}　<a href="/desk/">其他直播间</a></p>
  <p>${linksOf(room, site, phone)} <a href="${managers}" target="_blank">以管理员身份打开</a></p>
  <input placeholder="名称里带“…”的按钮用这里的文字" value="大家好，直播马上开始！">
  <output></output>
  ${Object.entries(BUTTONS)
    .map(
      ([title, buttons]) =>
        `<h2>${title}</h2>${buttons
          .map(
            ([label, action, ...given]) =>
              `<button data-action="${action}" data-given="${escape(JSON.stringify(given))}">${label}</button>`,
          )
          .join('')}`,
    )
    .join('')}
  <script>
    const [input, output] = [document.querySelector('input'), document.querySelector('output')]
    document.onclick = async ({ target: { dataset, textContent } }) => {
      if (!dataset.action) return
      const given = JSON.parse(dataset.given, (_, value) => (value === '${TYPED}' ? input.value : value))
      const answer = await fetch(location.pathname + '/' + dataset.action, {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify({ given }),
      })
      output.textContent = textContent + (answer.ok ? '　已执行' : '　没有成功')
    }
  </script>`,
  )
