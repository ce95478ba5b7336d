const toBytes = (text: string) => new TextEncoder().encode(text)

function xor(bytes: Uint8Array, key: string) {
  const keyBytes = toBytes(key)
  return bytes.map((byte, index) => byte ^ keyBytes[index % keyBytes.length]!)
}

/** Encodes and decodes the user record that the WeChat mini program adds to the page's URL. */
export const XorCodec = {
  bytesToHex: (bytes: Uint8Array) =>
    Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join(''),

  hexToBytes: (text: string) =>
    Uint8Array.from(text.match(/..?/g) ?? [], (pair) => parseInt(pair, 16) || 0),

  xorEncrypt: (text: string, key: string) => XorCodec.bytesToHex(xor(toBytes(text), key)),

  xorDecrypt: (hex: string, key: string) =>
    new TextDecoder('utf-8', { ignoreBOM: true }).decode(xor(XorCodec.hexToBytes(hex), key)),
}
