-- Numbers that rise over people's heads: where a blow lands, and what somebody gets.
local screen = require "game.screen"
local Vector3 = require "Types.Vector3"
local translate = require "game.translate"

local module = {}

local overhead -- what floats over people's heads on the canvas
local gains -- the same in the widget toolkit
local rise = Vector3.new(0, 70, 0) -- units a second

-- The widget toolkit shows what people get. Its texts have a panel of their own, so that no other is drawn anew for them.
local function openToolkit(camera)
    local texts = VXPateTextComponent
    gains = GameObject.GameObject("gains")
    gains.Transform:SetParent(GUIRoot.GetUIRootObj().Transform, false)
    gains.Layer = GUIRoot.GetUIRootObj().Layer
    gains:AddComponent("WKPanel").Depth = -1
    texts.hudRoot, texts.gameCamera, texts.uiCamera = gains.Transform, camera, GUIRoot.GetCamera()
    texts.delatPos = Vector3.new(0, 2.1, 0) -- above the name
    GameUtil.PreloadHUDFont("shells", "arts/ui/shell_font.template.qvrext")
end

function module.open(template, parent, camera)
    local texts = EUIPateTextComponent
    texts.hudTextPrefab, texts.hudRoot = template, parent.Transform
    texts.gameCamera, texts.uiCamera = camera, GUIRoot.GetEUICamera()
    texts.delatPos = Vector3.new(0, 1.5, 0)
    HUDText5.AddEffectSpriteObj("crit", template)
    HUDText5.CreateEUIFont("brush", "arts/ui/brush.template.qvrext")
    overhead = parent
    openToolkit(camera)
end

-- A hard blow has a larger number, on a star.
function module.show(person, damage, isHard)
    local size, peak = isHard and 66 or 56, isHard and 1.7 or 1.25
    local low = isHard and { 0.94, 0.54, 0.29 } or { 0.95, 0.75, 0.38 } -- the colour at the bottom of the digits
    GameUtil.SetUHudText(
        person.actor, tostring(damage), "brush", size, 1.3, 0, 110, false, isHard and "crit" or "", isHard, 0, 0, peak, 0.08, 0.26, 0.4,
        1, 0.97, 0.87, 1, low[1], low[2], low[3], 1, 4)
end

-- Shells that somebody gets.
function module.gain(person, shells)
    GameUtil.SetHudText(person.actor, translate("+%d shell|+%d shells", shells), "shells", 56, 1.2, rise, false, false)
end

-- What hides the world hides its texts, too: the toolkit would draw them over that.
function module.tick()
    gains:SetActive(overhead.ActiveInHierarchy and not screen.isCovered())
end

return module
