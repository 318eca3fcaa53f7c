-- The isle at dusk: a low red sun under a sky to match.
local assets = require "game.assets"
local Vector3 = require "Types.Vector3"

local module = {}

local day, dusk, wanted

-- Reads what the air is like, so that it can be put back.
local function read(sun, sky)
    return {
        fog = RenderSettings.FogColor, ambient = RenderSettings.AmbientLight,
        light = sun.Color, angles = sun.Transform.EulerAngles, sky = sky.Material,
    }
end

local function set(air)
    local sun, sky = GameObject.Find("Sun"):GetComponent("Light"), GameObject.Find("Main Camera"):GetComponent("CameraSky")
    day = day or read(sun, sky)
    air = air or day
    RenderSettings.FogColor, RenderSettings.AmbientLight = air.fog, air.ambient
    sun.Color, sun.Transform.EulerAngles, sky.Material = air.light, air.angles, air.sky
end

function module.turn(on)
    wanted = on
    if dusk or not on then
        set(on and dusk or nil)
        return
    end
    assets.load({ sky = "arts/isle/evening_sky.material.qvrext" }, function(loaded)
        dusk = {
            fog = Color.Color(0.86, 0.56, 0.45, 1), ambient = Color.Color(0.36, 0.34, 0.5, 1),
            light = Color.Color(1, 0.62, 0.36, 1), angles = Vector3.new(16, -64, 0), sky = loaded.sky,
        }
        set(wanted and dusk or nil)
    end)
end

return module
