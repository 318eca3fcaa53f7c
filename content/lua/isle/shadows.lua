-- Shadows: of everything, or of people alone, which is less work for the graphics card.
local module = {}

local others = 11 -- metres around the player in which other people have shadows

local rigs, host, sun

function module.open(template, player, light)
    rigs, host, sun = template:Clone(), player, light
end

-- What never had shadows of everything is drawn more quickly, so this counts before there is an isle.
function module.choose(ofEverything)
    Quality.PixelLightCount = ofEverything and 4 or 0
end

function module.set(ofEverything)
    module.choose(ofEverything)
    rigs:SetActive(not ofEverything)
    if ofEverything then
        return
    end
    local mine, theirs = rigs:FindChild("Host"):GetComponent("AddProjector"), rigs:FindChild("Others"):GetComponent("AddProjector")
    mine:SetProjectorShadowWithAreaWidth(host.body, sun.EulerAngles, 192, 1.7)
    theirs:SetProjectorShadowForElsePlayer(host.body, sun.EulerAngles, 512, others)
    for _, projector in ipairs({ mine, theirs }) do
        projector:SetShadowIntensity(0.3, 24.5)
    end
end

-- Shows the other kind for a moment, see the rehearsal.
function module.rehearse(nextFrame)
    local ofEverything = Quality.PixelLightCount > 0
    module.set(not ofEverything)
    nextFrame()
    nextFrame()
    module.set(ofEverything)
end

return module
