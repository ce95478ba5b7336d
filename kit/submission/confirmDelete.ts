import { toastError } from '../http/errorMessages'
import { confirm } from '../overlays/confirm'
import { toast } from '../ui/toast'
import { deliver, type Delivery } from './deliver'

/**
 * Deletes something of the reader's own, if they are sure; tells whether it is gone.
 *
 * @param id tells it from all else
 */
export function confirmDelete(
  question: string,
  id: string,
  { title, ...delivery }: Delivery<unknown> & { title?: string },
) {
  async function work() {
    const [, error] = (await deliver(`delete ${id}`, delivery))!
    if (error) toastError(error)
    else toast('删除成功')
    return !error
  }
  return confirm(question, { title, onConfirm: work })
}
