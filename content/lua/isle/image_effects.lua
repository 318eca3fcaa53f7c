-- What the player's eyes do: the edges redden with a blow, colours go when he is beaten, and the world blurs behind the map.
local screen = require "game.screen"

local module = {}

local camera, tint, edges, colours, blur, still, names
local isResting = false
local pictures = 0 -- of the resting world: the camera rests after the last one

-- mainCamera: what one sees the island with. nextFrame: waits for the next picture.
function module.open(mainCamera, nextFrame)
    camera = mainCamera
    local eye = camera.GameObject
    tint = eye:AddComponent("Vignette")
    edges = eye:AddComponent("VignetteUpdater")
    colours = eye:AddComponent("ImageEffectsHueSaturationValue")
    nextFrame()
    blur = eye:AddComponent("ImageEffectUIBlur")
    blur:SetCamera(camera)
    blur.EnableUIBlur = false
    nextFrame()
    for _ = 1, 2 do -- copying the picture takes a frame by itself the first time
        blur.EnableUIBlur = true
        nextFrame()
    end
end

-- stillPicture: shows the island while it rests. overHeads: the names that belong to it.
function module.restBehind(stillPicture, overHeads)
    still, names = stillPicture, overHeads
end

-- Shows the picture with each choice of effects that may come together, the colours of rain among them. The client merges
-- those, so that every choice has a shader of its own.
function module.rehearse(nextFrame)
    local rain = camera.GameObject:GetComponent("TonemappingColorGrading")
    for choice = 1, 7 do
        rain:SetLUTContribution(choice % 2 * 0.4)
        colours.Death = choice % 4 > 1
        tint.Enabled, tint.EnableVignette, tint.Darkness = choice > 3, choice > 3, 62
        nextFrame()
    end
    rain:SetLUTContribution(0)
    colours.Death, tint.Enabled, tint.EnableVignette = false, false, false
end

function module.hurt()
    edges:Play(Color.Color(0.72, 0.07, 0.04, 1), 0.3, 12, 62)
end

function module.faint(seconds)
    colours.Death = true
    GameUtil.AddGlobalTimer(seconds, true, function() colours.Death = false end)
end

-- The world is drawn once more, blurred, and that picture stays while the camera rests.
local function takePicture()
    pictures = pictures + 1
    local number = pictures
    camera.Enabled = true
    local _ = blur.tempRtLowB -- asks for a picture, which this frame draws; an older one may have the size of another window
    screen.afterLayout(function()
        if not isResting then
            return
        end
        still:GetComponent("RawImage").Texture = blur.tempRtLowB
        screen.fadeBoard(still, true)
        GameUtil.AddGlobalTimer(0.3, true, function()
            if isResting and number == pictures then
                camera.Enabled = false
            end
        end)
    end)
end

-- The world rests behind a panel.
function module.rest()
    if not isResting and camera.Enabled then
        isResting = true
        names:SetActive(false)
        takePicture()
    end
end

function module.onResize()
    if isResting then
        takePicture()
    end
end

function module.wake()
    if isResting then
        isResting = false
        blur.tempRtLowB = nil -- switches the camera on again
        screen.fadeBoard(still, false)
        names:SetActive(true)
    end
end

return module
