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

-- Shows what the forms do to him and to the whole picture, see the rehearsal. Time stands still, so that each is seen.
function module.rehearse(performer, nextFrame)
    local acts = performer:AddComponent("ActPlayer")
    nextFrame(true) -- meanwhile those image effects end that would otherwise be merged with his
    Clock.TimeScale = 0
    for _, act in ipairs { "rehearsal_mirror", "rehearsal_stone" } do
        acts:Play(act, {})
        for _ = 1, 4 do -- some of it begins only with the third one
            nextFrame()
        end
        acts:Stop()
    end
    Clock.TimeScale = 1
end

return module
