-- Jun's forms: acts that he shows to whoever asks. One stands opposite and feels no more than the wind.
local nameplates = require "screens.nameplates"
local translate = require "game.translate"

local module = {}

local forms = {
    { act = "form_wind", name = "The wind." },
    { act = "form_thunder", name = "The thunder." },
    { act = "form_mirror", name = "The mirror." },
    { act = "form_moon", name = "The moon." },
    { act = "form_stone", name = "The falling stone." },
    { act = "form_still", name = "And the stone that lies still." },
}
local breath = 0.8 -- seconds between two forms

-- Shows them one after the other, then calls back. Whoever performs belongs to the acts meanwhile.
function module.show(performer, guest, ended)
    local acts = performer.body:GetComponent("ActPlayer") or performer.body:AddComponent("ActPlayer")
    performer.isPerforming = true
    local function go(i)
        local form = forms[i]
        if not form then
            performer.isPerforming, performer.movement = nil, "acted"
            performer:appear(performer.actor.Position)
            ended()
            return
        end
        nameplates.say(performer, translate(form.name))
        local seconds = acts:Play(form.act, { guest.body })
        GameUtil.AddTimer(performer.actor, seconds + breath, true, function() go(i + 1) end)
    end
    go(1)
end

return module
