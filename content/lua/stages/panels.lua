-- The stage for the canvas: counts what a field hears of, and lets the back key click a button.
local screen = require "game.screen"

local triggers = {
    "PointerEnter", "PointerExit", "PointerDown", "PointerUp", "InitializePotentialDrag", "Drop", "Scroll",
    "Select", "Deselect", "UpdateSelected", "Move", "Submit", "Cancel",
}

local panel = GUIRoot.GetEUIRootObj():FindChild("panel")
local field, list = panel:FindChild("field"), panel:FindChild("heard"):GetComponent("Text")
local counts = {}

local function write()
    local lines = {}
    for i, name in ipairs(triggers) do
        lines[i] = counts[name] and ("<color=#c8622a>%s  %d</color>"):format(name, counts[name]) or name
    end
    list.Content = table.concat(lines, "\n")
end

for _, name in ipairs(triggers) do
    field:AddEngineEventListener(field:GetComponent(name .. "Trigger").onTrigger, function()
        counts[name] = (counts[name] or 0) + 1
        write()
    end)
end
write()

local back, clicks = panel:FindChild("back"), 0
local label = back:FindChild("text"):GetComponent("Text")
back:AddEngineEventListener(back:GetComponent("Button").OnClick, function()
    clicks = clicks + 1
    label.Content = "Esc  ·  " .. clicks
end)
screen.canClose(back, function() back:GetComponent("VXReturnComponent"):InvokeClick() end)
