-- Panels of the interface, and small things that they share.
local module = {}

-- Puts a panel on the first canvas and returns it.
function module.open(template)
    return template:Clone(GUIRoot.GetEUIRootObj().Transform)
end

-- A component of a part of a panel.
function module.part(panel, path, component)
    return panel:FindChild(path):GetComponent(component)
end

function module.onClick(panel, path, action)
    local control = panel:FindChild(path)
    control:AddEngineEventListener(control:GetComponent("Button").OnClick, action)
end

-- Fades a panel in or out over some seconds.
function module.fade(panel, from, to, seconds)
    panel:GetComponent("CanvasGroup").Alpha = from
    GlideUtils.Fade(panel.Transform, to, seconds)
end

return module
