-- Numbers that rise where a blow lands.
local Vector3 = require "Types.Vector3"

local module = {}

function module.open(template, parent, camera)
    local texts = EUIPateTextComponent
    texts.hudTextPrefab, texts.hudRoot = template, parent.Transform
    texts.gameCamera, texts.uiCamera = camera, GUIRoot.GetEUICamera()
    texts.delatPos = Vector3.new(0, 1.2, 0)
    HUDText5.AddEffectSpriteObj("crit", template)
end

-- A hard blow has a larger number, on a star.
function module.show(person, damage, isHard)
    local size, peak = isHard and 58 or 40, isHard and 1.7 or 1.25
    local low = isHard and { 0.94, 0.54, 0.29 } or { 0.95, 0.75, 0.38 } -- the colour at the bottom of the digits
    GameUtil.SetUHudText(
        person.actor, tostring(damage), "", size, 1.3, 0, 110, false, isHard and "crit" or "", isHard, 0, 0, peak, 0.08, 0.26, 0.4,
        1, 0.97, 0.87, 1, low[1], low[2], low[3], 1, 4)
end

return module
