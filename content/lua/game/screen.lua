-- Panels of the interface, and small things that they share.
local module = {}

local cover = {} -- what stays in front of new panels
local listeners = {} -- who hears of another language
local closable = {} -- { object, close } for each thing that one can close

-- Puts a panel on the first canvas and returns it.
function module.open(template)
    local panel = template:Clone(GUIRoot.GetEUIRootObj().Transform)
    Translation.Apply(panel)
    for _, object in ipairs(cover) do
        object.Transform:SetAsLastSibling()
    end
    return panel
end

-- Shows a panel and nothing else of the interface. Returns what puts everything back, as far as it is still there.
function module.showAlone(panel)
    local hidden, all = {}, panel.Parent.Transform
    for i = 0, all.ChildCount - 1 do
        local other = all:GetChild(i).GameObject
        if other.ActiveSelf then
            hidden[#hidden + 1] = other
            other:SetActive(false)
        end
    end
    panel:SetActive(true)
    return function()
        panel:SetActive(false)
        for _, other in ipairs(hidden) do
            if not other.isnil then
                other:SetActive(true)
            end
        end
    end
end

-- Keeps panels in front of those that are opened after them, until the next call.
function module.coverWith(...)
    cover = { ... }
end

-- Calls functions whenever the player has chosen another language: for texts that the table of texts can't know as a whole.
function module.whenLanguageChanges(callback)
    listeners[#listeners + 1] = callback
end

-- Shows everything in another language.
function module.speak(language)
    Translation.Language = language
    Translation.Apply(GUIRoot.GetEUIRootObj())
    Translation.Apply(GUIRoot.GetUIRootObj())
    for _, listener in ipairs(listeners) do
        listener()
    end
end

-- Has the back key close something while it is there and active.
function module.canClose(object, close)
    closable[#closable + 1] = { object, close }
end

-- Has the back key close something before everything else.
function module.closeFirst(object)
    for i, entry in ipairs(closable) do
        if entry[1] == object then
            table.insert(closable, table.remove(closable, i))
            return
        end
    end
end

-- Puts the panel of something that opens in front of the others. The ribbon that opens it stays behind with the rest.
function module.bringForward(object)
    local panel = object.Parent
    local ribbon = panel:FindChild("ribbon")
    if ribbon then
        ribbon.Transform:SetParent(GUIRoot.GetEUIRootObj():FindChild("hud").Transform, false)
    end
    panel.Transform:SetAsLastSibling()
    module.closeFirst(object)
end

-- Closes what is open, the foremost first; false when nothing is.
function module.closeOne()
    for i = #closable, 1, -1 do
        local object, close = unpack(closable[i])
        if object.isnil then
            table.remove(closable, i)
        elseif object.ActiveInHierarchy then
            close()
            return true
        end
    end
    return false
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
