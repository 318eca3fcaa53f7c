-- Jun waits on the square for somebody to practise with. Two blows he takes; the third one throws him.
local hud = require "screens.hud"
local nameplates = require "screens.nameplates"
local session = require "game.session"
local Vector3 = require "Types.Vector3"
local Walker = require "isle.walker"

local module = {}

local reach = 1.25 -- metres from which a blow lands
local blow = 0.34 -- seconds from the start of a stroke to the moment it lands
local rest = 1 -- the cool-down after a stroke
local restTime = 2000 -- milliseconds
local words = { "Come on! 来！", "Not bad. 不错。", "Well struck! 好身手！" }

local rival, effects, isle
local home = { x = 7.4, z = -4.6 }
local blows = 0
local waiting = {} -- what is to happen, and in how many seconds

local function after(seconds, action)
    waiting[#waiting + 1] = { left = seconds, action = action }
end

local function show(name, position)
    local effect = effects[name]:Clone(isle.Transform)
    effect.Position = position
    effect:Destroy(2)
end

local function getUp()
    rival.ragdoll:BlendToAnimation()
    after(rival.ragdoll.BlendTime, function()
        local place = rival.body.Position
        rival.x, rival.z, rival.height, rival.isDown = place.x, place.z, place.y, nil
        rival:goTo(home.x, home.z)
        nameplates.say(rival, words[3])
    end)
end

local function throw(dx, dz)
    rival.isDown = true
    rival.target = nil
    rival.ragdoll:StartRagdoll(nil, Vector3.new(), Vector3.new(dx * 150, 70, dz * 150))
    after(3, getUp)
end

local function land(host)
    local dx, dz = rival.x - host.x, rival.z - host.z
    local distance = math.max(math.sqrt(dx * dx + dz * dz), 0.01)
    if rival.isDown or distance > reach + 0.4 then
        return
    end
    dx, dz = dx / distance, dz / distance
    rival.voice:PlayOnce(effects.clack, 0.8)
    show("strike", rival:position() + Vector3.new(-dx * 0.2, 1.05, -dz * 0.2))
    blows = blows + 1
    if blows % 3 == 0 then
        throw(dx, dz)
    else
        rival:act("hit", 0.45)
        nameplates.say(rival, words[blows % 3])
    end
end

local function strike(host)
    host.target = nil
    host.yaw = math.deg(math.atan2(rival.x - host.x, rival.z - host.z))
    host:act("attack01", 0.8)
    session.strike()
    GameUtil.UpdateCoolDownData(rest, restTime)
    hud.showRest(rest)
    local trail = effects.slash:Clone(host.blade)
    trail:Destroy(0.75)
    after(blow, function() land(host) end)
end

-- Goes up to Jun, if need be, and strikes.
function module.challenge(host)
    if rival.isDown or GameUtil.GetCoolDownData(rest) > 0 then
        return
    end
    local dx, dz = host.x - rival.x, host.z - rival.z
    local distance = math.sqrt(dx * dx + dz * dz)
    if distance <= reach then
        strike(host)
    else
        local factor = (reach - 0.15) / distance
        host:goTo(rival.x + dx * factor, rival.z + dz * factor, strike)
    end
end

-- Whether somebody who looks from a place to a point of the ground looks at Jun.
function module.isMeant(eye, point)
    if rival.isDown then
        return false
    end
    local way, chest = point - eye, rival:position() + Vector3.new(0, 0.9, 0) - eye
    local along = (way.x * chest.x + way.y * chest.y + way.z * chest.z) / (way.x * way.x + way.y * way.y + way.z * way.z)
    return along > 0 and (chest - way * along):length() < 0.75
end

function module.open(loaded, parent, host)
    effects, isle = loaded, parent
    rival = Walker.new(loaded.rival, parent, { name = "Jun  俊", x = home.x, z = home.z, yaw = 200, speed = 1.5 })
    rival.voice = rival.body:AddComponent("AudioSource")
    rival.voice.SpatialBlend, rival.voice.MinDistance, rival.voice.MaxDistance = 1, 4, 40
    rival.ragdoll = rival.body:GetComponent("RagdollManager")
    nameplates.add(rival)
    host.blade = host.body:FindChild("weaponbone_r").Transform
end

function module.tick(seconds, host)
    for i = #waiting, 1, -1 do
        local event = waiting[i]
        event.left = event.left - seconds
        if event.left <= 0 then
            table.remove(waiting, i)
            event.action()
        end
    end
    if rival.isDown then
        return
    end
    if not rival.target and not rival.acting then
        rival:face(host.x - rival.x, host.z - rival.z, seconds * 0.4)
    end
    rival:tick(seconds)
end

return module
