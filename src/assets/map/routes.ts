export type AssetRoutes = {Assets: undefined}
