-- Answers where the ground is and what stands on it.
local land = require "isle.land"
local Vector3 = require "Types.Vector3"

local module = { paths = land.paths }

local reach, step = land.reach, land.step
local row = 2 * reach / step + 1
local heights = {}
for height in land.heights:gmatch("%S+") do
    heights[#heights + 1] = height / 100
end

local function landHeight(x, z)
    x = math.max(0, math.min((x + reach) / step, row - 1.001))
    z = math.max(0, math.min((z + reach) / step, row - 1.001))
    local column, line = math.floor(x), math.floor(z)
    local u, v = x - column, z - line
    local first = line * row + column + 1
    local near = heights[first] * (1 - u) + heights[first + 1] * u
    local far = heights[first + row] * (1 - u) + heights[first + row + 1] * u
    return near * (1 - v) + far * v
end

local function isOnFloor(floor, x, z)
    local dx, dz = x - floor[1], z - floor[2]
    if floor[4] == 0 then
        return dx * dx + dz * dz < floor[3] * floor[3]
    end
    return math.abs(dx) < floor[3] and math.abs(dz) < floor[4]
end

-- The height that one stands at: on the land, or on the floor of the jetty or the pavilion.
function module.height(x, z)
    local height = landHeight(x, z)
    for _, floor in ipairs(land.floors) do
        if isOnFloor(floor, x, z) then
            height = math.max(height, floor[5])
        end
    end
    return height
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
