import type { ServerResponse } from 'node:http'
export async function picture(_name: string, response: ServerResponse) { response.writeHead(404).end() }
