-- The stage for widgets: throws texts into the air, fills the cells of the endless list and gives the map its picture.
local Vector3 = require "Types.Vector3"

local panel = GUIRoot.GetUIRootObj():FindChild("panel")
local exhibits = panel:FindChild("exhibits")

-- High windows have fewer exhibits side by side, and where they have no room all are smaller.
local corner = panel.Transform:InverseTransformPoint(GUIRoot.GetCamera():ScreenToWorldPoint(Vector3.new(Screen.Width, Screen.Height, 0)))
local grid, columns = exhibits:GetComponent("WKGrid"), corner.x < corner.y and 3 or 5
local scale = math.min(1, 2 * corner.x / columns / grid.CellWidth)
grid.Columns = columns
exhibits.LocalScale = Vector3.new(scale, scale, scale)
exhibits.LocalPosition = Vector3.new((1 - columns) / 2 * grid.CellWidth * scale, corner.y - 164 - 150 * scale, 0)

for _, label in ipairs(panel:GetComponentsInChildren("WKLabel", true)) do
    label.Font = Font.Default
end

HUDFollowTarget.gameCamera, HUDFollowTarget.uiCamera = Camera.Main, GUIRoot.GetCamera()

local picture = RenderTexture.RenderTexture(580, 240, 24)
GameObject.Find("bird"):GetComponent("Camera").TargetTexture = picture
exhibits:FindChild("WKTweenOrthoSize/map"):GetComponent("WKTexture").Texture = picture

local list = exhibits:FindChild("WKWrapContent/view/cells"):GetComponent("WKWrapContent")
list:add_ItemPlaced(function(cell, index)
    cell:FindChild("text"):GetComponent("WKLabel").Text = tostring(index)
end)
list:Reposition()

local state = exhibits:FindChild("UIJoystick/state"):GetComponent("WKLabel")
function OnJoystickPress(isHeld)
    if not state.isnil then -- a stick that goes lets go, too
        state.Text = isHeld and "held" or "let go"
    end
end

local function onClick(path, action)
    local button = exhibits:FindChild(path)
    button:AddEngineEventListener(button:AddComponent("WKButton").Clicked, action)
end

local texts = exhibits:FindChild("HUDText/texts"):GetComponent("HUDText")
onClick("HUDText/tea", function() texts:Add(12, Color.Color(0.55, 0.77, 0.59, 1), 0.4) end)
onClick("HUDText/stone", function() texts:Add(-7, Color.Color(0.94, 0.54, 0.29, 1), 0.4) end)

local numbers = exhibits:FindChild("HUDNumber/numbers"):GetComponent("HUDNumber")
onClick("HUDNumber/money", function() numbers:Add("Money" .. math.random(5, 90), 0.4) end)
onClick("HUDNumber/crit", function() numbers:Add("crit" .. math.random(100, 999), 0.4) end)
