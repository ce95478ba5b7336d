/*
 * Checks the wording and the destination of messages by their code, including codes that the table
 * doesn't know. Each case starts from the same complete message and overrides only what it is
 * about.
 */
import { expect, test } from 'vitest'
import { linesOf, pageOf } from './messages'

const about = { contentId: '7', bizId: '8', title: '标题', content: '内容', sendUserName: '小张' }
const of = (msgCode: string, more = {}) => ({ id: '1', msgCode, ...about, ...more })

test.each([
  ['question', undefined, '您收到【小张】的一条提问', ''],
  ['forum_comment', '小张评论了你的帖子：', '标题', '内容'],
  ['show_pass', undefined, '标题', '标题：内容'],
  ['finish_order', undefined, '标题', '服务名称：内容'],
  ['media_apply_no', undefined, '标题', ''],
  ['newer_than_this', undefined, '标题', '内容'],
])('%s reads %j, "%s", "%s"', (code, deed, title, content) =>
  expect(linesOf(of(code))).toEqual({ deed, title, content }),
)

// The label is added only to content that exists, so no bare "标题：" is left; an empty title becomes
// "--".
test('a label without content, and a message without title, leave no half lines', () =>
  expect(linesOf(of('show_pass', { title: '', content: '' }))).toMatchObject({
    title: '--',
    content: '',
  }))

// Null and undefined are different answers: null means there is nothing to open, undefined leaves
// it to the message's own link. The booking page needs no id, so it is found even when both are
// empty.
test.each([
  ['active_no', {}, ['/volunteer-activity-detail', { id: '7', fromMe: 1 }]],
  ['show_pass', { contentId: '' }, ['/show-detail', { id: '8' }]],
  ['show_pass', { contentId: '', bizId: '' }, undefined],
  ['commit_receive_practical_task', {}, ['/practice-task-detail', { id: '7', type: 2 }]],
  ['base_booking_no', { contentId: '', bizId: '' }, ['/practice-base-my-history']],
  ['volunteer_apply_pass', {}, null],
  ['news', { contentType: 1 }, ['/detail', { id: '7', contentType: 1, from: 'msg-list' }]],
  ['question', {}, undefined],
  ['comment', { contentType: 3 }, undefined],
  ['forum_comment', { contentType: 1 }, undefined],
])('%s with %j leads to %j', (code, more, page) => expect(pageOf(of(code, more))).toEqual(page))
