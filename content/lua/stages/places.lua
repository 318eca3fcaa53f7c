-- The stage for places: somebody walks past them, to and fro, and they do what they are there for.
local gallery = require "stages.gallery"
local Vector3 = require "Types.Vector3"

local find, every = gallery.open "places", gallery.every
local stage = GameObject.Find "places"
local host = GameObject.Find "HostPlayer"
local actions = host:GetComponent "ActionComponent"

local pace, reach = 1.5, 7.4 -- metres a second, and from the middle to where he turns
local way, isSteered = 1, false
local hint = GUIRoot.GetEUIRootObj():FindChild("panel/hint"):GetComponent "Text"
hint.Content = ("A and D: walk   ·   MyComponent, a sample for scripts, says “%s” and “%s”"):format(MyComponent.componentName, MyComponent.getLuaName())
actions:PlayAnimation "@walk01"
GameUtil.AddGlobalTimer(0, false, function()
    local wish = (UserInput.IsHeld(KeyCode.D) and 1 or 0) - (UserInput.IsHeld(KeyCode.A) and 1 or 0)
    isSteered = isSteered or wish ~= 0
    if isSteered then
        if wish ~= way then
            actions:PlayAnimation(wish == 0 and "@idle" or "@walk01")
        end
        way = wish
    elseif math.abs(host.Position.x) > reach then
        way = host.Position.x < 0 and 1 or -1
    end
    if way ~= 0 then
        host.EulerAngles = Vector3.new(0, 90 * way, 0)
        host.Position = host.Position + Vector3.new(way * pace * Clock.FrameTime, 0, 0)
    end
end)

local lamp = find "VXMonoEventBehavor"
lamp:GetComponent("VXMonoEventBehavor"):SetCallBack(function(_, isInside)
    lamp:FindChild("lit"):SetActive(isInside == 1)
    lamp:FindChild("dark"):SetActive(isInside == 0)
end)

local triggers = SceneActionMgr.instance
triggers.hostPlayer = host
triggers:RegTriggleCallBack4Lua(function(_, trigger)
    trigger.parmGmo:GetComponent("ActionComponent"):PlayAnimation(trigger.parmStr)
    trigger.parmAnima:Play()
end)

local weather = find "WeatherManager"
local shower, sky, isRaining = weather:FindChild "Shower", weather:GetComponent "WeatherManager", false
sky:SetFollowTarget(host)
sky:SetLutRainTextureToCamera(Camera.Main.GameObject)
every(8, function()
    isRaining = not isRaining
    shower:SetActive(isRaining)
    if isRaining then
        sky:SunshineToRain()
    else
        sky:RainToSunshine()
    end
end)

-- Puts a copy of what an exhibit shows beside it, and gives it.
local function copy(component, name)
    local model = find(component):FindChild(name)
    local made = model:Clone(model.Parent.Transform)
    made:SetActive(true)
    return made
end

local late
every(4, function()
    if late then
        late:Destroy()
    end
    late = copy("Delay", "lantern")
end)
every(1, function()
    copy("Terrain", "pearl").LocalPosition = Vector3.new(math.random() - 0.5, 2, math.random() + 0.5)
end)
