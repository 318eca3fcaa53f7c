-- The stage for controls: says what they tell the scripts.
local cells = require "game.cells"
local screen = require "game.screen"

local exhibits = GUIRoot.GetEUIRootObj():FindChild("panel/view/exhibits")

-- What somebody has typed comes once for each time that one asks for it.
local typing = exhibits:FindChild("InputFieldExtend")
local field, state, entered = typing:FindChild("field"), screen.part(typing, "state", "Text"), screen.part(typing, "entered", "Text")

local function listen()
    field:GetComponent("InputFieldExtend"):RegisterCommitCallback(function(_, words)
        entered.Content = words
        listen()
    end)
end
listen()

function BarrageInputPop()
    state.Content = "typing …"
end

function BarrageInputHide()
    state.Content = "at rest"
end

local tip = screen.part(exhibits, "CommonTips/tip", "Text")
local tips = { "Green, from the hill behind the pavilion.", "The last boat comes at dusk.", "One for each who is at sea." }

function ShowCommonTips(id)
    tip.Content = tips[id]
end

local handler = exhibits:AddComponent("EUIMsgHandler") -- tips come with the clicks that a panel's script hears of
handler:SetMsgTable({}, {})
handler:Touch(exhibits:FindChild("CommonTips"))

function cells.makers.number(object)
    local text = screen.part(object, "text", "Text")
    return { RefreshCell = function(_, index) text.Content = tostring(index) end }
end

local long = exhibits:FindChild("LoopHorizontalScrollRect")
local list = screen.part(long, "list", "LoopHorizontalScrollRect")
list.prefabSource:InitPool(long:FindChild("cell"), "number", 8)
list.prefabSource:SetCellbackGetPrefabNameByIndex(function() return "number" end)
list.totalCount = 1000
list:RefillCells(0)

-- Of several modules that read the input only the first one works that may.
local usual = EventSystem.Current:GetComponent("StandaloneInputModule")
usual.GameObject:AddComponent("TouchInputModule")
exhibits:AddEngineEventListener(screen.part(exhibits, "TouchInputModule/switch", "Toggle").OnValueChanged, function(isOn)
    usual.Enabled = not isOn
end)
