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
    "isle.player",
    "screens.nameplates",
    "screens.hud",
    "isle.guidebook",
    "screens.journal",
    "screens.stall",
    "screens.hint",
    "screens.map",
    "screens.sheet",
    "isle.sky_lanterns",
    "isle.villagers",
    "isle.air",
    "game.belongings",
    "isle.quest",
    "screens.talk",
    "isle.conversations",
    "isle.fire",
    "isle.bout",
    "isle.other_players",
    "isle.plants",
    "isle.weather",
    "isle.garden",
    "isle.world",
    "screens.console",
    "screens.login",
}

local loaded = 0

require("screens.settings").applyFirst()

return function()
    loaded = loaded + 1
    require(modules[loaded])
    return loaded == #modules
end
