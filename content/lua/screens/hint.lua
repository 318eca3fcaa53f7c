-- A frame that shows newcomers where to click.
local screen = require "game.screen"

local module = {}

local template, panel

function module.open(hintTemplate)
    template = hintTemplate
end

function module.clear()
    if panel then
        panel:Destroy()
        panel = nil
    end
end

-- Frames a control until something else is framed.
function module.point(control)
    module.clear()
    panel = screen.open(template)
    panel.Transform:SetAsFirstSibling() -- below whatever opens
    panel:FindChild("frame"):GetComponent("GuideToPos"):SetTarget(control, true)
end

return module
