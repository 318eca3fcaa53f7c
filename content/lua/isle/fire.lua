-- Fire that somebody throws at somebody else. The ground shows where it will fall, and who is quick isn't hit.
local nameplates = require "screens.nameplates"
local numbers = require "screens.numbers"
local sounds = require "game.sounds"
local Vector3 = require "Types.Vector3"

local module = {}

local reach, radius = 14, 1.5 -- metres
local warned = 1.5 -- seconds from the warning until it falls
local swing = 0.34 -- seconds until it leaves the hand
local arc = 6 -- the larger, the higher it flies

local ember, warning = "arts/fx/ember.template.qvrext", "arts/fx/project_waring_radar_red_360.template.qvrext"
local burst = "arts/fx/strike.template.qvrext"
module.files = { ember, warning, burst }

local function fall(effects, parent, flight, place, thrower, target)
    for _, particles in ipairs(flight:GetComponentsInChildren("ParticleSystem")) do
        particles:Stop()
    end
    flight:Destroy(0.6) -- the last sparks
    local flash = effects[burst]:Clone(parent)
    flash.Position = place + Vector3.new(0, 0.25, 0)
    flash:Destroy(2)
    sounds.play("skill", "clack", 0.8, place)
    if (target:position() - place):flat():length() > radius then
        nameplates.say(thrower, "Quick feet! 好身法！")
        return
    end
    numbers.show(target, math.random(20, 40), false)
    target:flash()
    if not target.acting then
        target:stop()
        target:act("hit")
    end
end

-- Throws it to where somebody is now, unless that is too far away. effects: the loaded files; parent: holds what is shown.
function module.throw(effects, parent, thrower, target)
    local place = target.actor.Position
    if (place - thrower:position()):flat():length() > reach then
        return
    end
    thrower:turnTo(target)
    thrower:act("attack01")
    nameplates.say(thrower, "My turn! 看招！")
    local mark = effects[warning]:Clone(parent)
    local area = mark:GetComponent("FXTweenProjectorMan")
    area:SetPosition(place)
    area:SetFxRadius(radius)
    local light = mark:GetComponentInChildren("FXTweenScale")
    light.Duration, light.Enabled = warned, true
    mark:Destroy(warned)
    GameUtil.AddTimer(thrower.actor, swing, true, function()
        local hand = thrower.body:FindChild("weaponbone_r")
        local flight = effects[ember]:Clone(hand.Position, hand.Rotation, parent)
        local way = thrower.actor.Transform:InverseTransformPoint(place)
        GameUtil.PlayFlyFx(flight, thrower.actor, nil, way, { Vector3.new(0, arc, 0) }, warned - swing, 1, function()
            fall(effects, parent, flight, place, thrower, target)
        end)
    end)
end

return module
