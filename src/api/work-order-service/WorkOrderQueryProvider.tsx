import {createContext, useContext, type PropsWithChildren} from 'react'

import {readContent, readConfirmation} from '@/api/request/answers'
import {sendAsUser} from '@/api/request/fetchAndValidate'

type Service = {apiURL: string | undefined; getAuthToken: () => Promise<string>}

const ServiceContext = createContext<Service | undefined>(undefined)

/** Connects the hooks of this folder with the query service of work orders. They work only inside this provider. */
export function WorkOrderQueryProvider({apiURL, getAuthToken, children}: PropsWithChildren<Service>) {
  return <ServiceContext.Provider value={{apiURL, getAuthToken}}>{children}</ServiceContext.Provider>
}

async function request({apiURL, getAuthToken}: Service, method: string, path: string, body?: unknown) {
  const token = await getAuthToken()
  const response = await sendAsUser(
    `${apiURL}${path}`,
    {
      method,
      headers: {'content-type': 'application/json', authorization: `Bearer ${token}`},
      ...(body !== undefined && {body: JSON.stringify(body)}),
    },
    token,
  )
  return method === 'GET' ? readContent(response) : readConfirmation(response)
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
