import { mapp } from '../../kit/build/preset.ts'

/** What most pages use comes in one file: thirty small ones would hold up the first screen. */
const common = {
  name: 'common',
  minShareCount: 12,
  test: /\/(kit|Circle)\/(?!confirm|crypto\/aes)/,
}

export default mapp(import.meta.dirname, {
  build: { rolldownOptions: { output: { codeSplitting: { groups: [common] } } } },
})
