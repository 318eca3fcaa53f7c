-- The other players: each follows the news of where he is.
local hud = require "screens.hud"
local looks = require "isle.looks"
local nameplates = require "screens.nameplates"
local Person = require "isle.person"
local session = require "game.session"
local translate = require "game.translate"
local Vector3 = require "Types.Vector3"

local module = {}

local stands = 2
local lead = 0.25 -- seconds that somebody aims ahead of the news, so that he needn't stop when some of it gets lost
local halt = 0.35 -- seconds in which he comes to stand
local steps = 3 -- metres up to which he steps back to his place without turning round
local radians = math.pi / 32768
local most = 60 -- more aren't shown, so that no crowd stops the game

local people, count = {}, 0
local lost = {} -- whom one saw when the link was lost, by their names, for some seconds
local absence = 6 -- so many: whoever is back by then was never away, as where another game's server takes over
local models, isle

local function yaw(player)
    return 90 - math.deg(player.direction * radians)
end

-- Somebody is seen once he has said where he is.
local function place(player)
    if people[player.id] or count == most or player.x == 0 and player.z == 0 then
        return people[player.id]
    end
    local person = Person.new(models, looks.model(player.name), isle, {
        name = player.name, x = player.x, z = player.z, yaw = yaw(player),
    })
    looks.dye(person.body, player.name)
    people[player.id], count = person, count + 1
    nameplates.add(person, Color.Color(0.66, 0.86, 0.95, 1))
    return person
end

local function leave(player)
    local person = people[player.id]
    if person then
        people[player.id], count = nil, count - 1
        nameplates.remove(person)
        person:leave()
        local function tell()
            hud.addLine(nil, function() return translate("%s has left the isle.", player.name) end)
        end
        if session.isOnline then
            tell()
            return
        end
        lost[player.name] = true -- it is the player who is out of reach, or both are
        GameUtil.AddGlobalTimer(absence, true, function()
            if lost[player.name] and session.isOnline and not module.named(player.name) then
                tell()
            end
            lost[player.name] = nil
        end)
    end
end

-- Goes on from where the player was, in time to be where he is by now.
local function follow(person, player)
    local now, here, there = GameUtil.GetServerMillisecondsTime(), person.actor.Position, Vector3.new(player.x, player.y, player.z)
    person.facing = nil
    if player.state == stands then
        local distance = (there - here):flat():length()
        local speed = math.max(player.speed, distance / halt)
        person.facing = distance < steps and yaw(player) or nil
        GameUtil.AddShadowMoveBehavior(person.actor, there, speed, player.time, player.direction, stands)
        return
    end
    local direction = Vector3.new(math.cos(player.direction * radians), 0, math.sin(player.direction * radians))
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

local function move(player)
    if people[player.id] then
        follow(people[player.id], player)
    elseif place(player) and not lost[player.name] then
        hud.addLine(nil, function() return translate("%s has come ashore.", player.name) end)
    end
end

function module.open(loaded, parent)
    models, isle = loaded, parent
    for _, player in pairs(session.players) do
        place(player)
    end
    session.onEnter, session.onLeave, session.onMove = place, leave, move
end

function module.lateTick(seconds)
    for _, person in pairs(people) do
        person:show(seconds)
        -- Clicks on him go to whoever stands right behind him, and once one sees through him, to whatever is there.
        person.body.Layer = person.faded > 0 and Layers.IgnoreRaycast or GameLayers.Player
    end
end

-- The person of a player; nil while he isn't seen.
function module.person(player)
    return people[player.id]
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
