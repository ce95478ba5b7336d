import { RawResponse, type Routes } from '../../server.ts'

/**
 * Creates a handler that returns a simple version of a statistics script. The script creates a global object
 * with the given methods. These methods only add their calls to the object's array `calls`.
 */
const createTrackerScript =
  (globalName: string, ...methods: string[]) =>
  () =>
    new RawResponse(
      `window.${globalName} = { calls: [] };
${JSON.stringify(methods)}.forEach(function (method) {
  window.${globalName}[method] = function () {
    this.calls.push([method].concat([].slice.call(arguments)))
  }
})`,
      'text/javascript',
    )

/** Scripts of the statistics services that editions use. */
export default {
  'GET static/js/push-data.js': createTrackerScript('pushData', 'init', 'startAutoTrack', 'track'),
  'GET static/js/data-collection.js': createTrackerScript('dataCollection', 'init', 'article'),
  'GET static/js/analytics-agent.js': createTrackerScript('analyticsAgent', 'init', 'track'),
} satisfies Routes
