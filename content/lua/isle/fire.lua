-- Fire that somebody throws at somebody else. The ground shows where it will fall, and who is quick isn't hit.
local effects = require "game.effects"
local nameplates = require "screens.nameplates"
local sounds = require "game.sounds"
local Vector3 = require "Types.Vector3"
local translate = require "game.translate"

local module = {}

local reach, radius = 14, 1.5 -- metres
local warned = 1.5 -- seconds from the warning until it falls
local arc = 6 -- the larger, the higher it flies

local glow = 0.6 -- seconds that the last sparks take
local vital = 1 -- effects that one has to see

local function fall(flight, place, thrower, target, hit)
    for _, particles in ipairs(flight:GetComponentsInChildren("ParticleSystem")) do
        particles:Stop()
    end
    effects.show("strike", place + Vector3.new(0, 0.25, 0))
    sounds.play("skill", "burst", 0.6, place)
    if (target:position() - place):flat():length() > radius then
        nameplates.say(thrower, translate "Quick feet!")
        return
    end
    hit()
end

-- Lets the ground glow where it will fall.
local function warn(place)
    local mark = effects.ask("project_waring_radar_red_360", nil, nil, vital)
    mark:Play(warned)
    local area = mark.GameObject:GetComponentInChildren("FXTweenProjectorMan")
    area:SetPosition(place)
    area:SetFxRadius(radius)
end

-- Throws it to where somebody is now, unless that is too far away. The function is called when it hits him.
function module.throw(thrower, target, hit)
    local place = target.actor.Position
    if (place - thrower:position()):flat():length() > reach then
        return
    end
    thrower:turnTo(target)
    thrower:act("attack01")
    nameplates.say(thrower, translate "My turn!")
    warn(place)
    GameUtil.AddTimer(thrower.actor, thrower.swing, true, function()
        local hand = thrower.body:FindChild("weaponbone_r")
        local ember = effects.ask("ember", hand.Position, nil, vital)
        ember:Play(warned - thrower.swing + glow)
        local flight = ember.GameObject
        local way = thrower.actor.Transform:InverseTransformPoint(place)
        GameUtil.PlayFlyFx(flight, thrower.actor, nil, way, { Vector3.new(0, arc, 0) }, warned - thrower.swing, 1, function()
            fall(flight, place, thrower, target, hit)
        end)
    end)
end

return module
