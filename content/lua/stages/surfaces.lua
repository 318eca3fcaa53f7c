-- The stage for marks and surfaces: hands what its cameras see to its boards.
local gallery = require "stages.gallery"

local find, every = gallery.open "surfaces", gallery.every
local stage = GameObject.Find "surfaces"

local function show(component, texture)
    find(component):FindChild("screen/picture"):GetComponent("MeshRenderer").Material:SetTexture("_MainTex", texture)
end

local film = stage:FindChild("film"):GetComponent "EffectTexture"
film:CreateTexture()
show("EffectTexture", film.tempA)

local shapes = RenderTexture.GetTemporary(512, 384, 1, RenderTextureFormat.ARGB32)
local eye = stage:FindChild("shadows"):GetComponent "Camera"
eye.TargetTexture = shapes
show("RenderShader", shapes)
GameUtil.AddGlobalTimer(0, true, function() eye.Enabled = false end) -- it would draw the people as they are, too

local floor = find "LightmapSavingData"
floor:GetComponent("LightmapSavingData"):LoadData()
local dancer = floor:FindChild("dancer"):GetComponent "ActionComponent"
every(2.5, function() dancer:PlayAnimation "@greet" end)

local timed = find("FXTweenControl"):FindChild "timed"
every(3, function()
    timed:SetActive(false)
    timed:SetActive(true)
end)
