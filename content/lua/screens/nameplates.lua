-- Names over people's heads, and what they say.
local screen = require "game.screen"
local Vector2 = require "Types.Vector2"
local Vector3 = require "Types.Vector3"

local module = {}

local plates = {}
local template, parent, camera

local headroom = Vector3.new(0, 2.05, 0)
local farthest = 26 -- metres

function module.open(plateTemplate, names, mainCamera)
    template, parent, camera = plateTemplate, names, mainCamera
end

function module.add(walker, color)
    local object = template:Clone(parent.Transform)
    local text = object:GetComponent("Text")
    text.Content = walker.name
    if color then
        text.Color = color
    end
    plates[walker] = { object = object, place = object:GetComponent("RectTransform"), text = text, bubble = object:FindChild("bubble") }
end

function module.remove(walker)
    plates[walker].object:Destroy()
    plates[walker] = nil
end

-- Shows words over somebody's head for a while.
function module.say(walker, words)
    local plate = plates[walker]
    if not plate then
        return
    end
    local text = screen.part(plate.bubble, "text", "Text")
    text.Content = words
    plate.bubble:GetComponent("RectTransform").SizeDelta = Vector2.new(math.min(560, text.PreferredWidth + 44), 50)
    plate.bubble:SetActive(true)
    plate.left = 2.5 + #words * 0.05
end

-- Puts the names over the heads; after the camera has moved.
function module.lateTick(seconds)
    local eye = camera.Transform.Position
    local scale = 1080 / Screen.Height
    for walker, plate in pairs(plates) do
        local head = walker:position() + headroom
        local point = camera:WorldToScreenPoint(head)
        local isSeen = point.z > 0.5 and point.z < farthest
        plate.object:SetActive(isSeen)
        if isSeen then
            plate.place.AnchoredPosition = Vector2.new(point.x * scale, point.y * scale)
        end
        if plate.left then
            plate.left = plate.left - seconds
            if plate.left <= 0 then
                plate.left = nil
                plate.bubble:SetActive(false)
            end
        end
    end
end

return module
