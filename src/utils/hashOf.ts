import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** Hashes submitted contents to recognise them again. The contents are not stored, since a form may hold an address. */
export const hashOf = (contents: unknown) => bytesToHex(sha256(utf8ToBytes(JSON.stringify(contents) ?? '')))
