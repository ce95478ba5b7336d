import type { Reply } from '#events'

const escape = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

function markPerson({ replyUserId, replyUserName }: Reply) {
  const name = escape(replyUserName)
  return `<span data-id="${escape(replyUserId)}" data-username="${name}" style="color:#1767f5;">@${name}</span>`
}

/** Marks people in what lies between them: none is looked for within another's mark. */
function mark(text: string, [person, ...others]: Reply[]): string {
  if (!person) return escape(text)
  return text
    .split(`@${person.replyUserName}`)
    .map((part) => mark(part, others))
    .join(markPerson(person))
}

/** What was typed as the markup of a comment, in which the people named stand out. */
export function writeContent(text: string, people: Reply[]) {
  // The name of one may begin the name of another.
  const byLength = [...people].sort((a, b) => b.replyUserName.length - a.replyUserName.length)
  return `<p>${mark(text, byLength)}</p>`
}
