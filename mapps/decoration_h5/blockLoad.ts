import { useLoad } from 'kit/load'

/** What a block waits for. Readers aren't told when it fails; `complaint` says so in the console. */
export const useBlockLoad = <Data>(complaint: string, ask: () => Promise<Data | undefined>) =>
  useLoad(async () => {
    try {
      return await ask()
    } catch (error) {
      console.error(complaint, error)
    }
  })
