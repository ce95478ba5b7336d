import { confirm } from 'kit/confirm'
import { deliver, type Delivery } from 'kit/deliver'
import { tellFailure } from 'kit/failures'
import { toast } from 'kit/toast'

/**
 * Deletes something of the reader's own, if they are sure; tells whether it is gone.
 *
 * @param id tells it from all else
 */
export function remove(question: string, id: string, delivery: Delivery<unknown>) {
  async function work() {
    const [, error] = (await deliver(`delete ${id}`, delivery))!
    if (error) tellFailure(error)
    else toast('删除成功')
    return !error
  }
  return confirm(question, { title: '', work })
}
