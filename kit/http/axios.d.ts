/**
 * Gives types to two internal axios modules, so that TypeScript accepts importing them.
 */
declare module 'axios/unsafe/adapters/xhr.js' {
  const send: import('axios').AxiosAdapter
  export default send
}

declare module 'axios/unsafe/helpers/toURLEncodedForm.js' {
  const encode: (fields: object) => URLSearchParams
  export default encode
}
