import { computed, watch } from 'vue'
import { toast } from 'kit/ui/toast'
import { openPhonePicker, createPhoneFile } from 'kit/uploads/phoneFiles'
import { useAttachments, type Attachment, type SendFile } from 'kit/uploads/useAttachments'
import type { KeptPicture } from '#api/uploads'
import { qv } from '#host'
import { readChosenPictures } from './chosenPictures'
import type { FormPicture } from './senders'

const sentBefore = (picture: KeptPicture): Attachment<FormPicture> => ({
  isVideo: false,
  files: [],
  state: 'sent',
  progress: 1,
  preview: picture.path,
  uploadedFiles: [picture],
})

interface Options {
  /** Those that the record has which is edited. */
  before?: KeptPicture[]
  /** Says that one was not sent. */
  failure?: string
}

/** The pictures of a form. Each is sent by itself, as one of `senders` does it. */
export function usePictures(
  send: SendFile<FormPicture>,
  { before = [], failure = '图片上传失败，请稍后重试' }: Options = {},
) {
  const uploads = useAttachments(send, { continueOnError: true, getUrl: ({ path }) => path })
  const { attachments, add } = uploads
  attachments.value = before.map(sentBefore)

  const failed = computed(() => attachments.value.filter(({ state }) => state === 'failed').length)
  watch(failed, (now, earlier) => now > earlier && toast(failure))

  /** Opens the phone's own picker. */
  async function choose(count: number) {
    const answer = await openPhonePicker<unknown>('pictures', (success) =>
      qv.chooseImage({ count, success }),
    )
    const chosen = readChosenPictures(answer).slice(0, count)
    const usable = chosen.filter(({ path }) => path)
    if (chosen.length && !usable.length) toast('未选择可上传的图片')
    add(usable.map(({ path, thumbnail }) => createPhoneFile(path, thumbnail)))
  }

  /** Those that are there, in their order. */
  const pictures = computed(() => attachments.value.flatMap(({ uploadedFiles }) => uploadedFiles))

  return {
    uploads,
    choose,
    pictures,
    /** Their ids, as forms send them. */
    ids: computed(() => pictures.value.flatMap(({ id }) => id || []).join()),
    /** What people confirm before a form is sent, if anything: it goes without those that failed. */
    ask: (question = '') =>
      failed.value
        ? `有${failed.value}张图片上传失败，不会一起提交。${question || '是否继续提交？'}`
        : question,
    /** Keeps a form back while some are still on their way. */
    fault: () =>
      attachments.value.some(({ state }) => state === 'waiting' || state === 'sending')
        ? '图片上传中，请稍后再试'
        : undefined,
  }
}
