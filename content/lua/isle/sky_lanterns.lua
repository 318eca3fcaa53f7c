-- Paper lanterns that somebody lets go: they rise, drift off and are gone.
local Vector3 = require "Types.Vector3"

local module = {}

local height, time = 34, 26 -- metres, seconds
local most, count = 200, 0 -- no more are in the air, however many somebody lets go

local function letGo(template, place)
    if count == most then
        return
    end
    count = count + 1
    local lantern = template:Clone()
    lantern.Position = place + Vector3.new(math.random() - 0.5, 2.1, math.random() - 0.5)
    lantern.LocalScale = Vector3.new(0.1, 0.1, 0.1)
    GlideUtils.Scale(lantern.Transform, Vector3.new(1, 1, 1), 1.2)
    local goal = lantern.Position + Vector3.new(math.random(-12, 12), height, math.random(-12, 12))
    local rise = GlideUtils.SetEase(GlideUtils.Move(lantern.Transform, goal, time), Ease.Linear)
    GlideUtils.AddOnComplete(rise, function()
        lantern:Destroy()
        count = count - 1
    end)
end

-- Somebody lets one go.
function module.release(template, person)
    letGo(template, person:position())
end

-- Lets one go above each of some objects.
function module.releaseEverywhere(lanterns)
    for _, lantern in ipairs(lanterns) do
        letGo(lantern, lantern.Position)
    end
end

return module
