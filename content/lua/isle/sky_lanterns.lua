-- Paper lanterns that somebody lets go: they rise, drift off and are gone.
local Vector3 = require "Types.Vector3"

local module = {}

local height, time = 34, 26 -- metres, seconds

local function letGo(template, place)
    local lantern = template:Clone()
    lantern.Position = place + Vector3.new(math.random() - 0.5, 2.1, math.random() - 0.5)
    lantern.LocalScale = Vector3.new(0.1, 0.1, 0.1)
    GlideUtils.Scale(lantern.Transform, Vector3.new(1, 1, 1), 1.2)
    local goal = lantern.Position + Vector3.new(math.random(-12, 12), height, math.random(-12, 12))
    local rise = GlideUtils.SetEase(GlideUtils.Move(lantern.Transform, goal, time), Ease.InSine)
    GlideUtils.AddOnComplete(rise, function() lantern:Destroy() end)
end

-- Lets some go, one after the other, from wherever somebody is then.
function module.release(template, count, person)
    letGo(template, person:position())
    if count > 1 then
        GameUtil.AddGlobalTimer(0.6, true, function() module.release(template, count - 1, person) end)
    end
end

-- Lets one go above each of some objects.
function module.releaseEverywhere(lanterns)
    for _, lantern in ipairs(lanterns) do
        letGo(lantern, lantern.Position)
    end
end

return module
