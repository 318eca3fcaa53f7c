-- A frame that shows newcomers where to click.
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

-- Frames a control of the menu until something else is framed.
function module.point(control)
    module.clear()
    panel = template:Clone(GUIRoot.GetEUIRootObj():FindChildDirect("hud").Transform) -- comes and goes with the menu
    panel.Transform:SetAsFirstSibling() -- below whatever opens
    panel:FindChild("frame"):GetComponent("GuideToPos"):SetTarget(control, true)
end

return module
