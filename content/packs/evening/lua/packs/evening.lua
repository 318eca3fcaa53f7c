-- The isle at dusk: a low red sun under a sky to match.
local air = require "isle.air"
local assets = require "game.assets"

local module = {}

local isLoaded, isWanted = false, false

local function parts(color)
    return { color.R, color.G, color.B }
end

local function show()
    air.choose(isWanted and "dusk" or nil, 3)
end

function module.set(on)
    isWanted = on
    if isLoaded or not on then
        show()
        return
    end
    assets.load({ sky = "arts/isle/evening_sky.material.qvrext" }, function(loaded)
        isLoaded = true
        air.add("dusk", {
            fog = { 0.86, 0.56, 0.45 }, ambient = { 0.36, 0.34, 0.5 }, light = { 1, 0.62, 0.36 }, sun = { 16, -64 },
            top = parts(loaded.sky:GetColor("_TopColor")), cloud = parts(loaded.sky:GetColor("_CloudColor")),
            clouds = loaded.sky:GetFloat("_Clouds"), glow = 1.3, pools = 0.35,
        })
        show()
    end)
end

return module
