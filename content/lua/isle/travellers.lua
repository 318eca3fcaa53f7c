-- The other players: each goes where he says that he is.
local nameplates = require "screens.nameplates"
local session = require "game.session"
local Walker = require "isle.walker"

local module = {}

local looks = { "wanderer", "scholar", "weaver", "gardener", "keeper", "fisher" }
local tooFar = 9 -- metres; whoever is further away than this has come by another way

local walkers = {}
local models, isle

-- Somebody has a place once he has said where he is.
local function place(player)
    if walkers[player.id] or (player.x == 0 and player.z == 0) then
        return walkers[player.id]
    end
    local walker = Walker.new(models[looks[player.id % #looks + 1]], isle, {
        name = player.name, x = player.x, z = player.z, yaw = player.yaw,
    })
    walkers[player.id] = walker
    nameplates.add(walker, Color.Color(0.66, 0.86, 0.95, 1))
    return walker
end

local function leave(player)
    local walker = walkers[player.id]
    if walker then
        walkers[player.id] = nil
        nameplates.remove(walker)
        walker:leave()
    end
end

local function move(player, speed, isMoving)
    local walker = place(player)
    if not walker then
        return
    end
    local dx, dz = player.x - walker.x, player.z - walker.z
    if dx * dx + dz * dz > tooFar * tooFar then
        walker.x, walker.z, walker.height = player.x, player.z, player.y
    end
    walker.speed = math.max(speed, 1.5) * 1.08 -- the news is a little old
    walker:goTo(player.x, player.z, not isMoving and function() walker.yaw = player.yaw end or nil)
end

function module.open(loaded, parent)
    models, isle = loaded, parent
    for _, player in pairs(session.players) do
        place(player)
    end
    session.onEnter, session.onLeave, session.onMove = place, leave, move
    session.onStrike = function(player)
        if walkers[player.id] then
            walkers[player.id]:act("attack01", 0.8)
        end
    end
end

function module.tick(seconds)
    for _, walker in pairs(walkers) do
        walker:tick(seconds)
    end
end

-- Who of them has a name; nil for somebody else.
function module.named(name)
    for _, walker in pairs(walkers) do
        if walker.name == name then
            return walker
        end
    end
end

return module
