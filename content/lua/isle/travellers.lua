-- The other players: each follows the news of where he is.
local nameplates = require "screens.nameplates"
local Person = require "isle.person"
local session = require "game.session"
local Vector3 = require "Types.Vector3"

local module = {}

local looks = { "wanderer", "scholar", "gardener", "fisher" }
local stands = 2
local lead = 0.25 -- seconds that somebody aims ahead of the news, so that he needn't stop when some of it gets lost
local halt = 0.35 -- seconds in which he comes to stand
local turn = math.pi / 32768

local people = {}
local models, isle

-- Somebody has a place once he has said where he is.
local function place(player)
    if people[player.id] or (player.x == 0 and player.z == 0) then
        return people[player.id]
    end
    local person = Person.new(models[looks[player.id % #looks + 1]], isle, {
        name = player.name, x = player.x, z = player.z, yaw = 90 - math.deg(player.direction * turn),
    })
    local dye = person.body:AddComponent("MaterialColorSetter")
    dye:LoadConfig()
    dye:ChangeColor((player.id + math.floor(player.id / #looks)) % 4) -- two of one look differ
    people[player.id] = person
    nameplates.add(person, Color.Color(0.66, 0.86, 0.95, 1))
    return person
end

local function leave(player)
    local person = people[player.id]
    if person then
        people[player.id] = nil
        nameplates.remove(person)
        person:leave()
    end
end

-- Goes on from where the player was, in time to be where he is by now.
local function move(player)
    local person = place(player)
    if not person then
        return
    end
    local now, here, there = GameUtil.GetServerMillisecondsTime(), person.actor.Position, Vector3.new(player.x, player.y, player.z)
    if player.state == stands then
        local speed = math.max(player.speed, (there - here):flat():length() / halt)
        GameUtil.AddShadowMoveBehavior(person.actor, there, speed, player.time, player.direction, stands)
        return
    end
    local direction = Vector3.new(math.cos(player.direction * turn), 0, math.sin(player.direction * turn))
    local age = math.min(math.max(now - player.time, 0) / 1000, 1)
    local goal = NavNative.RayTest(there, there + direction * (player.speed * (age + lead)))
    local way = (goal - here):flat()
    local left = way.x * direction.x + way.z * direction.z
    if left < 0 and left > -1 then
        return -- he is there already
    end
    local speed = math.min(math.max(way:length() / lead, player.speed * 0.7), player.speed * 2)
    local time = now - (goal - there):flat():length() / speed * 1000
    GameUtil.AddShadowMoveBehavior(person.actor, there, speed, time, player.direction, player.state)
end

function module.open(loaded, parent)
    models, isle = loaded, parent
    for _, player in pairs(session.players) do
        place(player)
    end
    session.onEnter, session.onLeave, session.onMove = place, leave, move
    session.onStrike = function(player)
        if people[player.id] then
            people[player.id]:act("attack01")
        end
    end
end

function module.lateTick(seconds)
    for _, person in pairs(people) do
        person:show(seconds)
    end
end

-- Who of them has a name; nil for somebody else.
function module.named(name)
    for _, person in pairs(people) do
        if person.name == name then
            return person
        end
    end
end

return module
