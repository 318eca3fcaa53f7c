-- Loads the game's modules one each frame, so that the picture doesn't stand still. Returns the step that does it;
-- the client calls it until it answers true.
local modules = {
    "game.session",
    "game.calls",
    "game.assets",
    "game.screen",
    "game.cells",
    "game.sounds",
    "game.faces",
    "isle.person",
    "isle.host",
    "screens.nameplates",
    "screens.hud",
    "isle.guide",
    "screens.journal",
    "screens.stall",
    "screens.hint",
    "screens.map",
    "screens.sheet",
    "isle.wishes",
    "isle.villagers",
    "isle.fire",
    "isle.sparring",
    "isle.travellers",
    "isle.scenery",
    "isle.shower",
    "isle.garden",
    "isle.world",
    "screens.login",
}

local loaded = 0

return function()
    loaded = loaded + 1
    require(modules[loaded])
    return loaded == #modules
end
