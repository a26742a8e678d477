export interface World { members: { tokens: string[] }[] }
export function makeWorld(_state: string): World { return { members: [] } }
