/** Prints a message for the user of a command and exits with an error code. */
export function exitWithMessage(message: string): never {
  console.error(`\n${message}`)
  process.exit(1)
}
