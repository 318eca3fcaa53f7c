-- The stage for texts: lets digits roll again, throws numbers into the air, and puts on a font that was loaded.
local assets = require "game.assets"
local Vector3 = require "Types.Vector3"

local exhibits = GUIRoot.GetEUIRootObj():FindChild("panel/view/exhibits")

local function onClick(button, action)
    button:AddEngineEventListener(button:GetComponent("Button").OnClick, action)
end

-- Digits roll once, so each time needs new ones.
local digits = exhibits:FindChild("RandomText/digits")
local model = digits:Clone(digits.Parent.Transform)
model:SetActive(false)
onClick(exhibits:FindChild("RandomText/again"), function()
    digits:Destroy()
    digits = model:Clone(model.Parent.Transform)
    digits:SetActive(true)
end)

local thrown = exhibits:FindChild("HUDText3/texts"):GetComponent("HUDText3")
HUDText3.CreateEUIFont("brush", "arts/ui/brush.template.qvrext")
HUDText3.AddEffectSprite("crit", "arts/ui/combat_text.template.qvrext")

assets.load({ brush = "arts/ui/brush.template.qvrext", text = "arts/ui/combat_text.template.qvrext" }, function(loaded)
    exhibits:FindChild("CustomFont/text"):GetComponent("Text").Font = loaded.brush:GetComponent("CustomFont").font
    EUIPateTextComponent.hudTextPrefab = loaded.text
end)

local function throw(isHard)
    local place = Vector3.new(math.random(-70, 70), math.random(-10, 30), 0)
    local damage = isHard and math.random(300, 999) or math.random(10, 99)
    thrown:Add(tostring(damage), "brush", isHard and 62 or 44, 0, isHard and "crit" or "", isHard, "", place)
end
onClick(exhibits:FindChild("HUDText3/hit"), function() throw(false) end)
onClick(exhibits:FindChild("HUDText3/crit"), function() throw(true) end)
