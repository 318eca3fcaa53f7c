-- Answers where the ground is and what stands on it.
local land = require "isle.land"
local Vector3 = require "Types.Vector3"

local module = { paths = land.paths }

local down = Vector3.new(0, -1, 0)
local above, depth = 100, 200 -- where the look for the ground starts, and how far it goes
local layers = 2 ^ Layers.FromName("Terrain")
local seabed = -4

-- The height that one stands at: on the land, or on the floor of the jetty or the pavilion.
function module.height(x, z)
    local isThere, hit = Physics.RayCast(Vector3.new(x, above, z), down, depth, layers)
    return isThere and hit.Point.y or seabed
end

function module.point(x, z)
    return Vector3.new(x, module.height(x, z), z)
end

-- Whether one can stand there without getting wet knees.
function module.isDry(x, z)
    return module.height(x, z) > -0.35
end

-- Moves a place out of whatever stands there.
function module.pushOut(x, z, radius)
    for _, obstacle in ipairs(land.obstacles) do
        local dx, dz = x - obstacle[1], z - obstacle[2]
        local apart = obstacle[3] + radius
        local squared = dx * dx + dz * dz
        if squared < apart * apart and squared > 1e-6 then
            local factor = apart / math.sqrt(squared)
            x, z = obstacle[1] + dx * factor, obstacle[2] + dz * factor
        end
    end
    return x, z
end

return module
