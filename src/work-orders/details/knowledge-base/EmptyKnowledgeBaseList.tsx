import {Notice} from '@/components/Notice'

export const EmptyKnowledgeBaseList = () => <Notice text="No Entries Found" />
