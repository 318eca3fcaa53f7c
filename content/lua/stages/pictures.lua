-- The stage for pictures: brings in somebody to look at, and lays new covers on the scratch card.
local assets = require "game.assets"

local exhibits = GUIRoot.GetEUIRootObj():FindChild("panel/view/exhibits")

assets.load({ person = "arts/stages/shown_weaver.template.qvrext" }, function(loaded)
    local person, view = loaded.person:Clone(), exhibits:FindChild("EUIModel/figure"):GetComponent("EUIModel")
    view.model = person.Transform
    view:ImportSetting()
    person:GetComponent("ActionComponent"):PlayAnimation("@idle")
end)

local exhibit = exhibits:FindChild("GuaGuaLe")
local card, rate = exhibit:FindChild("place/cover"):GetComponent("GuaGuaLe"), exhibit:FindChild("rate"):GetComponent("Text")
local enough = 0.6 -- of the cover is gone: then the rest goes, too

card.cam = GUIRoot.GetEUICamera()
exhibit:AddEngineEventListener(exhibit:FindChild("new"):GetComponent("Button").OnClick, function()
    card:MaskAll()
end)
GameUtil.AddGlobalTimer(0.1, false, function()
    if card.removedRate > enough and card.removedRate < 1 then
        card:ShowAll()
    end
    rate.Content = math.floor(card.removedRate * 100 + 0.5) .. "%"
end)
