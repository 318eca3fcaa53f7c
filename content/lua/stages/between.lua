-- The stage for somebody in a panel: what lies on "UI" is drawn first, then somebody, then what lies on "UI2".
local assets = require "game.assets"

local panel = GUIRoot.GetEUIRootObj():FindChild("panel")
local view, switch = panel:FindChild("figure"):GetComponent("EUIModel"), panel:FindChild("between"):GetComponent("Toggle")
local lower = GUIRoot.GetEUICamera()

-- The upper layer is seen from the same place, by a camera that only draws when it is asked to.
local upper = GameObject.GameObject("upper layer"):AddComponent("Camera")
upper.Transform:SetParent(lower.Transform, false)
upper.IsOrthographic, upper.OrthographicSize = true, lower.OrthographicSize
upper.NearPlane, upper.FarPlane = lower.NearPlane, lower.FarPlane
upper.CullingMask, upper.Enabled = 2 ^ GameLayers.UI2, false

GUIRoot.GetEUICameraObj1():SetActive(false) -- the second canvas is empty here, but its camera would draw that layer, too

local mixer = lower.GameObject:AddComponent("GUI3DMixCameraMgr")
mixer.camera1, mixer.camera2, mixer.canvas = lower, upper, GUIRoot.GetEUIRoot()

local function stand(isBetween)
    EUIModel.enable_all_model_cam = not isBetween -- else she is drawn once more, over everything
    if isBetween then
        mixer:Open3DRender(view.modelCamera)
    else
        mixer:Close3DRender()
    end
end

assets.load({ person = "arts/stages/shown_weaver.template.qvrext" }, function(loaded)
    local person = loaded.person:Clone()
    view.model = person.Transform
    view:ImportSetting()
    person:GetComponent("ActionComponent"):PlayAnimation("@idle")
    stand(true)
end)
panel:AddEngineEventListener(switch.OnValueChanged, stand)
