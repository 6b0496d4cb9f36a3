export type WorkOrdersRoutes = {WorkOrders: undefined}

export type InspectionsRoutes = {Inspections: undefined}
