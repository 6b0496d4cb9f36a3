import {createContext, useContext, type PropsWithChildren} from 'react'

import {fetchAsUser} from '@/api/fetchAsUser'

type Service = {apiURL: string | undefined; getAuthToken: () => Promise<string>}

const ServiceContext = createContext<Service | undefined>(undefined)

/** Work orders' own query service. Its hooks work inside this provider. */
export function WorkOrderQueryProvider({apiURL, getAuthToken, children}: PropsWithChildren<Service>) {
  return <ServiceContext.Provider value={{apiURL, getAuthToken}}>{children}</ServiceContext.Provider>
}

/** The server's answer to a refused request. */
class ServiceError extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message)
  }
}

async function request({apiURL, getAuthToken}: Service, method: string, path: string, body?: unknown) {
  const token = await getAuthToken()
  const response = await fetchAsUser(
    `${apiURL}${path}`,
    {
      method,
      headers: {'content-type': 'application/json', authorization: `Bearer ${token}`},
      ...(body !== undefined && {body: JSON.stringify(body)}),
    },
    token,
  )
  const content = await response.json().catch(() => null)
  if (!response.ok) throw new ServiceError(response.status, content?.message || response.statusText)
  return content
}

/** Sends one request to the service and resolves with its content. */
export function useServiceRequest() {
  const service = useContext(ServiceContext)
  return async <Content,>(
    method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE',
    path: string,
    body?: unknown,
  ) => {
    if (!service) throw new Error('The work-order query service needs a WorkOrderQueryProvider')
    return (await request(service, method, path, body)) as Content
  }
}
