-- The stage for what lies before and behind what: changes it again and again.
local exhibits = GUIRoot.GetEUIRootObj():FindChild "panel/view/exhibits"
local stage = GameObject.Find "layers"

stage:FindChild("Charactor").Transform:SetParent(GUIRoot.GetUIRootObj().Transform, false)

local petals = exhibits:FindChild("ParticleLayerControl/petals"):GetComponent "ParticleLayerControl"
local canvas = exhibits:FindChild("ParticleOrderLayerAuto/rising"):GetComponent "Canvas"
local disc = exhibits:FindChild("SorterTag/discs/first"):GetComponent "SorterTag"
local lantern = 40 -- the order of both lanterns
local isBefore = false

GameUtil.AddGlobalTimer(2, false, function()
    isBefore = not isBefore
    petals:SetOrderInLayer(lantern + (isBefore and 1 or -1))
    canvas.SortingOrder = lantern + (isBefore and 10 or -10)
    disc:SetSorter((disc:GetSorter() + 1) % 3)
end)
