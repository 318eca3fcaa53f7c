-- The stage for cameras: shows one component after the other.
local Vector3 = require "Types.Vector3"

local stage, panel = GameObject.Find "views", GUIRoot.GetEUIRootObj():FindChild "panel"
local hint = panel:FindChild("hint"):GetComponent "Text"
local eye, host, rival = stage:FindChild "Main Camera", stage:FindChild "host", stage:FindChild "rival"
local main = GameUtil.GetMainCamera()
local follow = main.camMain

main.camera = eye:GetComponent "Camera"
follow.target, follow.targetOffset = host.Transform, Vector3.new(0, 1.4, 0)
follow.defaultFollowDistance, follow.targetPitch, follow.targetYaw, follow.fov = 5.5, 14, 250, 45
main:ForcePosition()

-- A rig of its own, which the mouse moves.
local function own(name)
    local rig = stage:FindChild(name)
    return function()
        rig:SetActive(true)
        return function() rig:SetActive(false) end
    end
end

-- Each begins something and returns what ends it.
local shown = {
    { "BossCamMotion", "introduces somebody", function()
        local motion = GameObject.GameObject("introduction"):AddComponent("BossCamMotion")
        motion:StartMotion(rival, Vector3.new(0, 1.35, 0), 6, 2.3, 3, 0, 2, -10)
    end },
    { "VXCameraFocus", "zooms in and back", function()
        VXCameraFocus.Begin(main.camera, 2, 45, 18)
    end },
    { "SceneCameraHub", "has the movements of a scene", function()
        local movement = stage:FindChild("movements"):GetComponent("SceneCameraHub"):GetAction "around"
        main.camRoleAction.target = movement.camBindObject
        main.camMode = CameraMode.RoleAction
        movement.animation:Play(movement.clipName)
        return function() main.camMode = CameraMode.Follow end
    end },
    { "CGCameraMove", "flies along a WPath", function()
        main.enabled = false
        local flight = eye:GetComponent "CGCameraMove" or eye:AddComponent("CGCameraMove")
        flight:SetSceneObject(stage:FindChild "paths")
        flight:MoveOnPath("flight", function(name) hint.Content = hint.Content .. "   ·   " .. name .. " is over" end)
        return function()
            flight:SetSceneObject(nil)
            main.enabled = true
        end
    end },
    { "VXTweenFastVignette", "warns at the edges", function()
        local warning = VXTweenFastVignette.Begin(eye)
        return function()
            warning:Stop()
            warning:Destroy() -- begun again it would redden only once
        end
    end },
    { "MainPostCamera", "draws the lantern over the finished picture", function()
        local dizziness = eye:GetComponent "ImageEffectWiggleBlur"
        dizziness.EnableWiggleRadialBlur = true
        return function() dizziness.EnableWiggleRadialBlur = false end
    end },
    { "OrbitCamera", "drag: goes around; wheel: nearer", own "orbit" },
    { "MapCameraControll", "click: turns a step", own "lookout" },
}

local seconds = 5
local number, finish, left = 0, nil, 0

local function showNext()
    if finish then
        finish()
    end
    number, left = number % #shown + 1, seconds
    local name, words, begin = unpack(shown[number])
    hint.Content = ("%d / %d   %s   %s"):format(number, #shown, name, words)
    finish = begin()
end

panel:AddEngineEventListener(panel:FindChild("next"):GetComponent("Button").OnClick, showNext)
GameUtil.AddGlobalTimer(0, false, function()
    left = left - Clock.FrameTime
    if left <= 0 then
        showNext()
    end
end)
