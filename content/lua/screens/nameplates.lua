-- Names over people's heads, and what they say.
local screen = require "game.screen"
local Vector2 = require "Types.Vector2"
local Vector3 = require "Types.Vector3"

local module = {}

local plates = {}
local template, parent, camera

local headroom = Vector3.new(0, 2.05, 0)
local farthest = 26 -- metres
local tall, withBubble = 32, 92 -- how high a name is, without and with what is said over it
local seen = {} -- the plates of this frame

function module.open(plateTemplate, names, mainCamera)
    template, parent, camera = plateTemplate, names, mainCamera
end

function module.add(person, color)
    local object = template:Clone(parent.Transform)
    local text = object:GetComponent("Text")
    text.Content = person.name
    if color then
        text.Color = color
    end
    plates[person] = {
        object = object, place = object:GetComponent("RectTransform"), bubble = object:FindChild("bubble"),
        width = text.PreferredWidth + 8, lift = 0,
    }
end

function module.remove(person)
    plates[person].object:Destroy()
    plates[person] = nil
end

-- Shows words over somebody's head for a while.
function module.say(person, words)
    local plate = plates[person]
    if not plate then
        return
    end
    local text = screen.part(plate.bubble, "text", "Text")
    text.Content = words
    plate.bubbleWidth = math.min(560, text.PreferredWidth + 44)
    plate.bubble:GetComponent("RectTransform").SizeDelta = Vector2.new(plate.bubbleWidth, 50)
    plate.bubble:SetActive(true)
    plate.left = 2.5 + #words * 0.05
end

local function isNearer(one, other)
    return one.z < other.z
end

-- The names of people who stand one behind the other go one above the other, the nearest lowest.
local function place(seconds)
    table.sort(seen, isNearer)
    for i, plate in ipairs(seen) do
        local y = plate.y
        for j = 1, i - 1 do
            local other = seen[j]
            if math.abs(plate.x - other.x) < (plate.wide + other.wide) / 2 and y < other.top and y + plate.high > other.bottom then
                y = other.top
            end
        end
        plate.bottom, plate.top = y, y + plate.high
        plate.lift = plate.lift + (y - plate.y - plate.lift) * math.min(1, seconds * 9)
        plate.place.AnchoredPosition = Vector2.new(plate.x, plate.y + plate.lift)
    end
end

-- Puts the names over the heads; after the camera has moved.
function module.lateTick(seconds)
    local scale, count = 1080 / Screen.Height, 0
    for person, plate in pairs(plates) do
        local head = person:position() + headroom
        local point = camera:WorldToScreenPoint(head)
        local isSeen = point.z > 0.5 and point.z < farthest
        plate.object:SetActive(isSeen)
        if isSeen then
            plate.x, plate.y, plate.z = point.x * scale, point.y * scale, point.z
            plate.wide = plate.left and math.max(plate.width, plate.bubbleWidth) or plate.width
            plate.high = plate.left and withBubble or tall
            count = count + 1
            seen[count] = plate
        end
        if plate.left then
            plate.left = plate.left - seconds
            if plate.left <= 0 then
                plate.left = nil
                plate.bubble:SetActive(false)
            end
        end
    end
    for i = #seen, count + 1, -1 do
        seen[i] = nil
    end
    place(seconds)
end

return module
