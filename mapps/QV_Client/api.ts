export * as apiRegistry from '#api/index'
