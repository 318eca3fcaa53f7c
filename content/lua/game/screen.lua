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

-- Fades a panel in or out over some seconds; call the result each frame until it answers true.
function module.fade(panel, from, to, seconds)
    local group = panel:GetComponent("CanvasGroup")
    local passed = 0
    group.Alpha = from
    return function(frameTime)
        passed = passed + frameTime
        local fraction = math.min(1, passed / seconds)
        group.Alpha = from + (to - from) * fraction * (2 - fraction)
        return fraction == 1
    end
end

return module
