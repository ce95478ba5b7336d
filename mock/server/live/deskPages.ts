/*
 * Builds the HTML of two pages: a list of the sample rooms, and the desk of one room with its
 * buttons. `renderDesk` turns the button table into elements that carry an action name and its
 * arguments as JSON in data attributes. A single click handler in the page reads them back, puts
 * the input field's text wherever the placeholder stands, even inside an object such as `{ title:
 * INPUT_TEXT }`, and posts the result to the page's own path plus the action name. The page keeps
 * no state of the room; it shows only whether the last request got a successful status.
 */
import type { Edition } from '../../editions.ts'
import { roomUrl } from '../data/liveStreams.ts'
import { escapeHtml } from '../html.ts'
import { renderDeskPage } from '../review/deskPage.ts'
import type { ProducerDesk } from './producer/desk.ts'
import type { Room } from './room.ts'
import { getSampleRooms } from './rooms.ts'

/** A button that runs an action of the producer's desk. */
type Button = [label: string, action: keyof ProducerDesk, ...args: unknown[]]

/** Placeholder in the arguments of a button. It is replaced by the text of the input field. */
const INPUT_TEXT = '$input'

/** Buttons by the title of their section. */
const BUTTONS: Record<string, Button[]> = {
  直播: [
    ['开播', 'startStream'],
    ['开播，画面晚 30 秒', 'startStream', 30],
    ['暂停画面', 'pauseVideo'],
    ['恢复画面', 'resumeVideo'],
    ['结束', 'endStream'],
    ['结束并生成回看', 'endStream', '全程回看'],
    ['下线', 'takeRoomOffline'],
    ['改标题为…', 'updateSettings', { title: INPUT_TEXT }],
    ['有人进来', 'announceVisitor'],
  ],
  会场: [
    ['隐藏第一个', 'hideScene', 1],
    ['显示第一个', 'showScene', 1],
    ['隐藏第二个', 'hideScene', 2],
    ['显示第二个', 'showScene', 2],
    ['第二个设为主会场', 'setMainScene', 2],
    ['高清', 'setSceneQuality', 2],
    ['原画', 'setSceneQuality', 1],
    ['延时', 'setSceneDelay', true],
    ['不延时', 'setSceneDelay', false],
  ],
  聊天: [
    ['观众说…', 'addComment', INPUT_TEXT],
    ['小助手说…', 'addAssistantComment', INPUT_TEXT],
    ['置顶最新一条', 'pinComment'],
    ['取消置顶', 'unpinComment'],
    ['全员禁言', 'setAllMuted', true],
    ['解除禁言', 'setAllMuted', false],
    ['公告…', 'setBulletin', INPUT_TEXT],
    ['撤下公告', 'setBulletin'],
    ['大家聊起来', 'setCommentRate', 30],
    ['安静', 'setCommentRate', 0],
  ],
  图文: [
    ['发报道…', 'writeReport', INPUT_TEXT],
    ['一分钟后发布…', 'writeReport', INPUT_TEXT, { publishInSeconds: 60 }],
    ['删除最新一条', 'deleteReport'],
    ['照片墙加三张', 'addAlbumImages'],
  ],
  互动: [
    ['发红包', 'sendRedPacket'],
    ['发红包（要验证）', 'sendRedPacket', { captchaSwitch: 1 }],
    ['红包雨', 'sendRedPacketRain'],
    ['一分钟后开抢', 'announceRedPacket', 60],
    ['一分钟后红包雨', 'announceRedPacket', 60, true],
    ['发活动', 'publishActivity'],
    ['撤活动', 'withdrawActivity'],
    ['发优惠券', 'sendCoupon'],
    ['撤优惠券', 'withdrawCoupon'],
    ['聊天里的提示…', 'addSystemNotice', INPUT_TEXT],
    ['评论抽奖', 'startLottery'],
    ['开奖', 'endLottery'],
  ],
  商品和职位: [
    ['开商品', 'setShopVisible', true],
    ['关商品', 'setShopVisible', false],
    ['讲解第一件', 'explainProduct', 1],
    ['讲解第二件', 'explainProduct', 2],
    ['结束讲解', 'explainProduct', 0],
    ['开职位', 'setJobsVisible', true],
    ['关职位', 'setJobsVisible', false],
    ['讲解第一个职位', 'explainJob', 1],
    ['结束讲解职位', 'explainJob', 0],
  ],
  出问题: [
    ['断网', 'disconnectClients'],
    ['说胡话', 'sendInvalidMessages'],
    ['积压一百条', 'sendBacklog', 100],
  ],
}

/** Renders links that open a room in the mock phone and in this browser. */
function renderRoomLinks(room: Room, edition: Edition, phoneHost: string) {
  // The same address serves both links: unchanged for this browser, and packed into a query
  // parameter for the phone. Deriving it once keeps the two links on the same room and edition.
  const url = roomUrl(edition, room.id)
  const phoneUrl = `http://${phoneHost}/?open=${encodeURIComponent(url)}`
  // Callers insert this as markup, so it must not go through `escapeHtml` again, or the tags would
  // show up as text. Both links open a new tab, which leaves the desk open beside the room it
  // controls. There is no element around the pair, so it fits into the article of the list as well
  // as the paragraph of the desk.
  return `<a href="${phoneUrl}" target="_blank">在手机里打开</a>
    <a href="${url}" target="_blank">在浏览器里打开</a>`
}

/** Renders the page `/desk/`, which lists all sample rooms. */
export const renderRoomList = (edition: Edition, phoneHost: string) =>
  renderDeskPage(
    '直播间',
    `<h1>直播间</h1>
  <p>每个直播间都有导播台：在那里开播、发评论、发红包，也可以断网。</p>
  ${getSampleRooms()
    .map(
      (
        room,
      ) => `<article><b>${escapeHtml(room.detail.title)}</b><p>${room.id}　${escapeHtml(room.summary)}</p>
    ${renderRoomLinks(room, edition, phoneHost)} <a href="/desk/${room.id}">导播台</a></article>`,
    )
    .join('')}`,
  )

/** Renders the producer's desk of a room. `moderatorUrl` opens the room as a moderator. */
export const renderDesk = (room: Room, edition: Edition, phoneHost: string, moderatorUrl: string) =>
  renderDeskPage(
    `导播台 ${room.id}`,
    `<h1>${escapeHtml(room.detail.title)}</h1>
  <p>${room.id}　${escapeHtml(room.summary)}　<a href="/desk/">其他直播间</a></p>
  <p>${renderRoomLinks(room, edition, phoneHost)} <a href="${moderatorUrl}" target="_blank">以管理员身份打开</a></p>
  <input placeholder="名称里带“…”的按钮用这里的文字" value="大家好，直播马上开始！">
  <output></output>
  ${Object.entries(BUTTONS)
    .map(
      ([title, buttons]) =>
        `<h2>${title}</h2>${buttons
          .map(
            ([label, action, ...args]) =>
              `<button data-action="${action}" data-args="${escapeHtml(JSON.stringify(args))}">${label}</button>`,
          )
          .join('')}`,
    )
    .join('')}
  <script>
    const [input, output] = [document.querySelector('input'), document.querySelector('output')]
    document.onclick = async ({ target: { dataset, textContent } }) => {
      if (!dataset.action) return
      const args = JSON.parse(dataset.args, (_, value) => (value === '${INPUT_TEXT}' ? input.value : value))
      const response = await fetch(location.pathname + '/' + dataset.action, {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify({ args }),
      })
      output.textContent = textContent + (response.ok ? '　已执行' : '　没有成功')
    }
  </script>`,
  )
