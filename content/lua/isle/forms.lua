-- Jun's forms: acts that he shows to whoever asks. One stands opposite and feels no more than the wind.
local followCamera = require "isle.follow_camera"
local nameplates = require "screens.nameplates"
local translate = require "game.translate"

local module = {}

local forms = { -- hasView: one sees it from elsewhere
    { act = "form_wind", name = "The wind." },
    { act = "form_thunder", name = "The thunder." },
    { act = "form_mirror", name = "The mirror." },
    { act = "form_moon", name = "The moon.", hasView = true },
    { act = "form_stone", name = "The falling stone." },
    { act = "form_still", name = "And the stone that lies still." },
}
local breath = 0.8 -- seconds between two forms
local finish -- ends them; nil while nobody shows any

-- Shows them one after the other, then calls back. Whoever performs belongs to the acts meanwhile.
function module.show(performer, guest, ended)
    local acts = performer.body:GetComponent("ActPlayer") or performer.body:AddComponent("ActPlayer")
    local form, timer
    performer.isPerforming = true
    local function after(seconds, action)
        timer = GameUtil.AddTimer(performer.actor, seconds, true, action)
    end
    local function endForm()
        acts:Stop()
        if form and form.hasView then
            followCamera.takeBack() -- at once: its way back could lead through a house
        end
        form = nil
    end
    function finish()
        finish = nil
        GameUtil.RemoveTimer(performer.actor, timer)
        endForm()
        performer.isPerforming, performer.acting, performer.movement = nil, nil, "acted"
        performer:appear(performer.actor.Position)
        ended()
    end
    local function go(i)
        form = forms[i]
        if not form then
            finish()
            return
        end
        nameplates.say(performer, translate(form.name))
        after(acts:Play(form.act, { guest.body }), function()
            endForm()
            after(breath, function() go(i + 1) end)
        end)
    end
    go(1)
end

-- Ends them early: they take the whole picture, and the guest has something else to see.
function module.stop()
    if finish then
        finish()
    end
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
