-- The effects of the game. The client lends them and takes them back when they are over.
local Vector3 = require "Types.Vector3"

local module = {}

local usual = 3
local breadth = 0.55 -- metres from the middle of a flat effect to its edge

local function askFile(path, place, parent, priority)
    local effect = GameUtil.RequestFx(path, priority or usual)
    if not effect then
        return nil -- there is more important to see
    end
    if parent then
        effect.Transform:SetParent(parent, false)
        effect.LocalPosition = place or Vector3.new(0, 0, 0)
    elseif place then
        effect.Position = place
    end
    return effect:GetComponent("FxOne")
end

-- Gives an effect at a place of the scene or, with a parent, of that; whoever asks plays it. The smaller its priority, the
-- more important it is.
function module.ask(name, place, parent, priority)
    return askFile("arts/fx/" .. name .. ".template.qvrext", place, parent, priority)
end

-- Gives an effect that can be played again and again.
function module.keep(name, parent)
    local effect = module.ask(name, nil, parent)
    effect.Stable = true
    return effect
end

local function play(effect)
    if effect then
        effect:Play(-1) -- as long as its template says
    end
end

-- Lays a flat effect on the ground, as steep as that is there.
function module.lay(effect, place)
    local middle = GameUtil.GetNavMeshHeight(place)
    local function height(x, z)
        local found = GameUtil.GetNavMeshHeight(Vector3.new(place.x + x * breadth, 0, place.z + z * breadth))
        return math.abs(found - middle) < breadth and found or middle -- the sea below the jetty is no slope
    end
    local west, east, south, north = height(-1, 0), height(1, 0), height(0, -1), height(0, 1)
    local top = math.max(middle, (west + east) / 2, (south + north) / 2) -- it lies on a ridge, and over a hollow
    effect.Transform.Position = Vector3.new(place.x, top + 0.06, place.z)
    effect.Transform.Up = Vector3.new(west - east, 2 * breadth, south - north)
end

function module.show(name, place, parent)
    play(module.ask(name, place, parent))
end

function module.showFile(path, place, parent)
    play(askFile(path, place, parent))
end

return module
