import { toastError } from '../http/errorMessages'
import { confirm } from '../overlays/confirm'
import { toast } from '../ui/toast'
import { deliver, type Delivery } from './deliver'

/**
 * Deletes a post or comment after the user has confirmed it in a dialog. If the request fails, the dialog
 * stays open for a retry.
 *
 * @param id id of the post or comment
 * @returns whether it was deleted
 */
export function confirmDelete(
  message: string,
  id: string,
  { title, ...delivery }: Delivery<unknown> & { title?: string },
) {
  async function deleteRecord() {
    const [, error] = (await deliver(`delete ${id}`, delivery))!
    if (error) toastError(error)
    else toast('删除成功')
    return !error
  }
  return confirm(message, { title, onConfirm: deleteRecord })
}
