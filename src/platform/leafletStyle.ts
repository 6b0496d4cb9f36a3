/** The part of Leaflet's style sheet that the browser's map needs. A .css file would load with the login screen. */
const CSS = `
.leaflet-container { overflow: hidden; touch-action: none; background: #e8e6df; -webkit-tap-highlight-color: transparent }
.leaflet-pane, .leaflet-layer, .leaflet-tile-container, .leaflet-tile, .leaflet-marker-icon, .leaflet-pane > svg { position: absolute; left: 0; top: 0 }
.leaflet-pane { z-index: 400 } .leaflet-tile-pane { z-index: 200 } .leaflet-marker-pane { z-index: 600 }
.leaflet-tile { visibility: hidden; user-select: none; width: 257px !important; height: 257px !important }
.leaflet-tile-loaded { visibility: inherit }
.leaflet-tile-container, .leaflet-marker-icon, .leaflet-pane > svg, .leaflet-pane > svg path { pointer-events: none }
.leaflet-zoom-animated { transform-origin: 0 0 }
.leaflet-zoom-anim .leaflet-zoom-animated { will-change: transform; transition: transform 0.25s cubic-bezier(0, 0, 0.25, 1) }
.leaflet-zoom-anim .leaflet-tile, .leaflet-pan-anim .leaflet-tile { transition: none }
`

const style = document.createElement('style')
style.textContent = CSS
document.head.append(style)
