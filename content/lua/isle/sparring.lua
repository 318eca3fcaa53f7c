-- Jun waits on the square for somebody to practise with. Two blows he takes; the third one throws him into the air,
-- and so does a blow from below, for which one has to rest longer.
local hud = require "screens.hud"
local nameplates = require "screens.nameplates"
local numbers = require "screens.numbers"
local session = require "game.session"
local settings = require "screens.settings"
local speech = require "game.speech"
local Person = require "isle.person"
local traveller = require "isle.host"
local Vector3 = require "Types.Vector3"

local module = {}

local reach = 1.25 -- metres from which a blow lands
local dash, dashSpeed = 7, 9 -- metres from which one charges at him, and metres a second
local blow = 0.34 -- seconds from the start of a stroke to the moment it lands
local rise, fall = 0.32, 0.38 -- seconds of a flight
local getsUp = 0.55 -- seconds from lying to standing
local moves = { -- by the names of their buttons, each with its cool-down and how many milliseconds that lasts
    strike = { rest = 1, time = 2000 },
    throw = { rest = 2, time = 9000, isHard = true },
}
local words = { "Come on! 来！", "Not bad. 不错。", "Well struck! 好身手！" }

local rival, effects, isle
local home = { x = 7.4, z = -4.6 }
local blows = 0

local function after(seconds, action)
    GameUtil.AddTimer(rival.actor, seconds, true, action)
end

local function show(name, position)
    local effect = effects[name]:Clone(isle.Transform)
    effect.Position = position
    effect:Destroy(2)
end

local function getUp()
    rival.ragdoll:ResetAni()
    rival.actions:PlayAnimation("@idle")
    rival.movement, rival.acting = "idle", nil
    rival.eyes:SetMatIndex(0, false)
    after(getsUp, function()
        rival:appear(rival.body.Position)
        rival.isDown, rival.isThrown, rival.gaze.Enabled = nil, nil, true
        rival:goTo(home.x, home.z)
        nameplates.say(rival, words[3])
    end)
end

-- Throws him away from somebody; he lands on his back.
local function throw(away)
    rival.isThrown = true
    rival:act("hitfly")
    local here = rival.actor.Position
    GameUtil.SetHitFly(rival.actor, NavNative.RayTest(here, here + away * 2.6), rise, fall, 1, 1, rise + fall, 1)
    after(rise + fall, function()
        rival.isDown, rival.gaze.Enabled = true, false
        rival.eyes:SetMatIndex(2, true) -- closed
        rival.ragdoll:PlayRagdoll()
        after(2.5, getUp)
    end)
end

local function land(host, move)
    local way = (rival:position() - host:position()):flat()
    if rival.isThrown or way:length() > reach + 0.4 then
        return
    end
    local away = way:normalized()
    rival.voice:PlayOnce(effects.clack, 0.8)
    show("strike", rival:position() + away * -0.2 + Vector3.new(0, 1.05, 0))
    rival:stop()
    blows = blows + 1
    local isHard = move.isHard or blows % 3 == 0
    numbers.show(rival, math.random(64, 96) * (isHard and 3 or 1), isHard)
    if isHard then
        throw(away)
        if #settings.cry > 0 then
            nameplates.say(host, speech.bubble(settings.cry))
        end
    else
        rival:act("hit")
        local here = rival.actor.Position
        GameUtil.SetHitFly(rival.actor, NavNative.RayTest(here, here + away * 0.3), 0, 0, 1, 1, 0.15, 0) -- only pushes him
        nameplates.say(rival, words[blows % 3])
    end
end

local function strike(host, name)
    host:turnTo(rival)
    host:act("attack01")
    session.strike()
    local move = moves[name]
    GameUtil.UpdateCoolDownData(move.rest, move.time)
    hud.showRest(name, move.rest)
    local trail = effects.slash:Clone(host.blade)
    trail:Destroy(0.75)
    after(blow, function() land(host, move) end)
end

-- A place from which one reaches him, on the way from where somebody is.
local function placeBefore(host, distance)
    local way = (host:position() - rival:position()):flat()
    return rival:position() + way:normalized() * distance
end

local function charge(host, name)
    local goal = NavNative.RayTest(host.actor.Position, placeBefore(host, reach - 0.15))
    local seconds = math.max((goal - host:position()):flat():length() / dashSpeed, 0.1)
    host:turnTo(rival)
    traveller.tellPlace(goal, rival, dashSpeed)
    GameUtil.AddChargeBehavior(host.actor, goal, seconds, 1, false, 0.8, function(reason)
        if reason == 1 then
            strike(host, name)
        end
    end)
end

-- Goes up to Jun, if need be, and makes a move: "strike" or "throw".
function module.challenge(host, name)
    if rival.isThrown or GameUtil.GetCoolDownData(moves[name].rest) > 0 then
        return
    end
    host:stop()
    local distance = (host:position() - rival:position()):flat():length()
    if distance <= reach then
        strike(host, name)
    elseif distance <= dash then
        charge(host, name)
    else
        local place = placeBefore(host, dash - 1)
        host:goTo(place.x, place.z, function() charge(host, name) end)
    end
end

function module.open(loaded, parent, host)
    effects, isle = loaded, parent
    rival = Person.new(loaded.rival, parent, { name = "Jun  俊", x = home.x, z = home.z, yaw = 200, speed = 1.5 })
    rival.voice = rival.body:AddComponent("AudioSource")
    rival.voice.SpatialBlend, rival.voice.MinDistance, rival.voice.MaxDistance = 1, 4, 40
    rival.ragdoll = rival.body:GetComponent("RagdollHelperHum")
    rival.eyes = rival.body:GetComponent("PlayerWink")
    rival.onClick = function() module.challenge(host, "strike") end
    nameplates.add(rival)
    host.blade = host.body:FindChild("weaponbone_r").Transform
end

-- He keeps an eye on whoever is near.
local function watch(host)
    local way = (host:position() - rival:position()):flat()
    local ahead = rival.actor.Forward
    if way:length() < 12 and ahead.x * way.x + ahead.z * way.z < way:length() * 0.9 then
        GameUtil.AddTurnBehavior(rival.actor, way, 220)
    end
end

function module.tick(host)
    rival:watch(host)
    if not rival.isThrown and not rival.target and not rival.acting then
        watch(host)
    end
end

function module.lateTick(seconds)
    rival:show(seconds)
end

return module
