-- The stage for pictures: lays a new cover on the scratch card, which needs to know who sees it.
local exhibits = GUIRoot.GetEUIRootObj():FindChild("panel/view/exhibits")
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

-- It looks once where it stands, so the exhibits have to be in their places.
GameUtil.AddGlobalTimer(0.1, true, function()
    exhibits:FindChild("MyMask/area"):SetActive(true)
end)
