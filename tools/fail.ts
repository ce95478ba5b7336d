/** Ends the command with a sentence that says what to do. */
export function fail(sentence: string): never {
  console.error(`\n${sentence}`)
  process.exit(1)
}
