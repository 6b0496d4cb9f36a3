import {createContext, useContext, type PropsWithChildren} from 'react'

import {fetchAndValidate} from '@/api/request/fetchAndValidate'

type Service = {apiURL: string | undefined; getAuthToken: () => Promise<string>}

const ServiceContext = createContext<Service | undefined>(undefined)

/** Connects the hooks of this folder with the query service of work orders. They work only inside this provider. */
export function WorkOrderQueryProvider({apiURL, getAuthToken, children}: PropsWithChildren<Service>) {
  return <ServiceContext.Provider value={{apiURL, getAuthToken}}>{children}</ServiceContext.Provider>
}

/** Returns a function that sends one request to the service, as `fetchAndValidate` does. */
export function useServiceRequest() {
  const service = useContext(ServiceContext)
  return async <Content,>(
    method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE',
    path: string,
    body?: unknown,
  ) => {
    if (!service) throw new Error('The work-order query service needs a WorkOrderQueryProvider')
    const auth = {apiJWT: await service.getAuthToken(), apiToken: ''}
    return fetchAndValidate<Content>(`${service.apiURL}${path}`, auth, {method, body: JSON.stringify(body)})
  }
}
