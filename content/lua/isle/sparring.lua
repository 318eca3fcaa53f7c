-- Jun waits on the square for somebody to practise with. Two blows he takes; the third one throws him back, and a blow from
-- below, for which one has to rest longer, throws him up. Either way he loses some of the shells in his pockets, and has his
-- turn once he is back on his feet.
local effects = require "game.effects"
local hud = require "screens.hud"
local nameplates = require "screens.nameplates"
local numbers = require "screens.numbers"
local session = require "game.session"
local settings = require "screens.settings"
local sounds = require "game.sounds"
local sight = require "isle.sight"
local speech = require "game.speech"
local stall = require "screens.stall"
local fire = require "isle.fire"
local Person = require "isle.person"
local traveller = require "isle.host"
local Vector3 = require "Types.Vector3"
local view = require "isle.view"

local module = {}

local dashSpeed = 9 -- metres a second
local rise, fall = 0.32, 0.38 -- seconds of a flight back
local hover = 0.85 -- seconds of one straight up
local swing = 0.34 -- seconds from the start of his stroke to the moment it lands
local getsUp = 0.55 -- seconds from lying to standing
local moves = { -- by the names of their buttons: the skill, its cool-down, and how many milliseconds that lasts
    strike = { skill = 1, rest = 1, time = 2000 },
    throw = { skill = 3, rest = 2, time = 9000 },
}
local thirdStrike = 2
local shell, pearl = 1, 2 -- what drops
local shells, worth = 8, 5 -- how many he loses, and what a pearl is worth
local words = { "Come on! 来！", "Not bad. 不错。", "Well struck! 好身手！" }

local skills = VXSkillManager.Create()
skills:Init()
local reach, dash = skills:GetSkill(1):GetDistanceRange() -- metres from which a blow lands, and from which one charges at him

local rival, opponent, drops
local home = { x = 7.4, z = -4.6 }
local room = 1.5 -- metres that he leaves between himself and others
local blows, found = 0, 0
local taken = 0 -- blows of his that have landed

local function after(seconds, action)
    GameUtil.AddTimer(rival.actor, seconds, true, action)
end

-- Shows an effect of a skill on somebody's body or where he is.
local function show(id, person)
    local fx = skills:GetSkillGfx(id)
    if fx.AsChild then
        effects.showFile(fx.FilePath, nil, person.body:FindChild(fx.RefBone).Transform)
    else
        effects.showFile(fx.FilePath, person:position() + fx.Pos)
    end
end

-- He loses what he has in his pockets, and it goes to whoever has thrown him.
local function lose(host)
    local place = rival.actor.Position
    local function spray(item, count, value)
        drops:Spwan(place, host.actor.Transform, place.y, 1.5, 4, 8, 13, 0.06, 2, 0.5, value, { item, count })
    end
    spray(shell, shells, 1)
    spray(pearl, 1, worth)
end

local function gain(host, value)
    stall.earn(value)
    sounds.play("skill", "shell", 0.5)
    found = found + value
    if found == shells + worth then
        numbers.gain(host, found)
        effects.show("blessing", nil, host.body.Transform)
        found = 0
    end
end

-- He goes back to his place, or up to whoever stands there now.
local function goBack()
    local place, way = home, (rival:position() - opponent:position()):flat()
    if (opponent:position() - Vector3.new(home.x, 0, home.z)):flat():length() < room then
        place = opponent:position() + way:normalized() * room
    end
    rival:goTo(place.x, place.z, function() fire.throw(rival, opponent) end)
end

local function getUp()
    rival.ragdoll:ResetAni()
    rival.actions:PlayAnimation("@idle")
    rival.movement, rival.acting = "idle", nil
    rival.eyes:SetMatIndex(0, false)
    after(getsUp, function()
        rival:appear(rival.body.Position)
        rival.isDown, rival.isThrown, rival.gaze.Enabled = nil, nil, true
        goBack()
        nameplates.say(rival, words[3])
    end)
end

-- He lands on his back after some seconds.
local function fly(seconds)
    rival.isThrown = true
    rival:act("hitfly")
    after(seconds, function()
        rival.isDown, rival.gaze.Enabled = true, false
        rival.eyes:SetMatIndex(2, true) -- closed
        rival.ragdoll:PlayRagdoll()
        after(2.5, getUp)
    end)
end

-- What the forces in the table of skills do to him: away from somebody by some metres, or up as far as the client makes it.
local forces = {}

function forces.push(away, metres)
    rival:act("hit")
    local here = rival.actor.Position
    GameUtil.SetHitFly(rival.actor, NavNative.RayTest(here, here + away * metres), 0, 0, 1, 1, 0.15, 0)
    nameplates.say(rival, words[blows % 3])
end

function forces.back(away, metres)
    fly(rise + fall)
    local here = rival.actor.Position
    GameUtil.SetHitFly(rival.actor, NavNative.RayTest(here, here + away * metres), rise, fall, 1, 1, rise + fall, 1)
end

function forces.up(_, time)
    fly(hover)
    GameUtil.SetBlowUpHigh(rival.anchor, time, true)
end

-- He strikes back; the third blow takes the player's senses for a moment.
local function answer(host)
    local function isNear()
        return not rival.isThrown and (rival:position() - host:position()):flat():length() < reach + 0.4
    end
    if not isNear() then
        return
    end
    rival:turnTo(host)
    rival:act("attack01")
    after(swing, function()
        if not isNear() then
            return
        end
        sounds.play("skill", "clack", 0.8, host:position())
        host:act("hit")
        host:flash()
        numbers.show(host, math.random(20, 40), false)
        taken = taken + 1
        if taken % 3 == 0 then
            sight.faint(3)
        else
            sight.hurt()
        end
    end)
end

local function land(host, skill)
    local way = (rival:position() - host:position()):flat()
    if rival.isThrown or way:length() > reach + 0.4 then
        return
    end
    sounds.play("skill", "clack", 0.8, rival:position())
    rival:stop()
    rival:flash()
    blows = blows + 1
    if skill.ID == 1 and blows % 3 == 0 then
        skill = skills:GetSkill(thirdStrike)
    end
    show(skill:GetPerform(0).HitGfxID, rival)
    local force, strength = skill:GetForceParams():match("(%a+) (.+)")
    forces[force](way:normalized(), tonumber(strength))
    local isWon = force ~= "push"
    numbers.show(rival, math.random(64, 96) * (isWon and 3 or 1), isWon)
    if not isWon and blows % 3 == 2 then
        after(0.8, function() answer(host) end)
    end
    if isWon then
        lose(host)
        if #settings.cry > 0 then
            nameplates.say(host, speech.bubble(settings.cry))
        end
    end
end

local function strike(host, name)
    local move = moves[name]
    local skill = skills:GetSkill(move.skill)
    local perform = skill:GetPerform(0)
    host:turnTo(rival)
    view.seeBeside(rival)
    host:act(perform.AnmName)
    session.strike()
    GameUtil.UpdateCoolDownData(move.rest, move.time)
    hud.showRest(name, move.rest)
    show(perform.SkillGfxIDs[1], host)
    after(perform.TTL, function() land(host, skill) end)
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
    host:leaveTrail(seconds)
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
    opponent, drops = host, GameUtil.GetDropSim()
    drops:AddPrefab(shell, loaded.shell)
    drops:AddPrefab(pearl, loaded.pearl)
    drops:RegOnSimEnd4Lua(function(value) gain(host, value) end)
    rival = Person.new(loaded.rival, parent, { name = "Jun  俊", x = home.x, z = home.z, yaw = 200, speed = 1.5 })
    rival.ragdoll = rival.body:GetComponent("RagdollHelperHum")
    rival.eyes = rival.body:GetComponent("PlayerWink")
    rival.onClick = function() module.challenge(host, "strike") end
    rival.anchor = GameObject.GameObject("anchor") -- goes up without him; his body follows
    rival.anchor.Transform:SetParent(rival.actor.Transform, false)
    nameplates.add(rival)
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
