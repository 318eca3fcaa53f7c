-- The end of the story: whose turn it is lights the lantern at the pavilion.
local dramas = require "isle.dramas"
local hud = require "screens.hud"
local quest = require "isle.quest"
local talk = require "screens.talk"
local translate = require "game.translate"

local module = {}

local near, far = 4.5, 7 -- metres at which one is asked, and beyond which one is asked again

local lantern, story
local hasAsked = false

local function burn()
    lantern:GetComponent("Renderer").Material:SetFloat("_Strength", 1.3)
end

local function light(host)
    host:act("greet")
    burn()
    GameUtil.AddGlobalTimer(1.4, true, function()
        dramas.tell(story, function()
            quest.did "light"
            hud.addLine(nil, translate("%s has lit the lantern. The isle says thank you.", host.name))
        end)
    end)
end

-- drama: what is seen when the lantern burns. hanging: the lantern.
function module.open(drama, hanging)
    story, lantern = drama, hanging
    if quest.isOver() then
        burn()
    end
end

function module.tick(host)
    local place = quest.isAt "light" and quest.place()
    local distance = place and (host:position() - place):flat():length() or math.huge
    if distance > far then
        hasAsked = false
    elseif distance < near and not hasAsked and not talk.isOn() and not dramas.isOn() then
        hasAsked = true
        host:stop()
        local isLit
        talk.with(host, host, function(say, ask)
            say "Here it hangs, dry and dark."
            isLit = ask("Jun's light is still burning.", "Light the lantern.", "Wait a little.") == 1
        end, function()
            if isLit then
                light(host)
            end
        end)
    end
end

return module
