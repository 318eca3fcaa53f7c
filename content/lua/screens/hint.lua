-- Frames that show newcomers where to look. Each is shown until its lesson has been learnt, once and for all.
local screen = require "game.screen"

local module = {}

local panels = {} -- by lesson

function module.show(template, lesson, target, words)
    if Preferences.HasKey("learnt." .. lesson) then
        return
    end
    local panel = screen.open(template)
    panel.Transform:SetAsFirstSibling() -- below whatever opens
    panel:FindChild("frame"):GetComponent("GuideToPos"):SetTarget(target, true)
    screen.part(panel, "frame/words/text", "Text").Content = words
    panels[lesson] = panel
end

function module.learn(lesson)
    if panels[lesson] then
        panels[lesson]:Destroy()
        panels[lesson] = nil
        Preferences.SetInt("learnt." .. lesson, 1)
    end
end

return module
