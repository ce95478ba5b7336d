import { escapeStrayBrackets, toPlainText } from 'kit/html/markup'
import type { Post } from '#api/posts'

/** What a card calls a post: its title, or the words of its text. */
export const headlineOf = ({ title, content = '' }: Post) =>
  title || toPlainText(escapeStrayBrackets(content))
