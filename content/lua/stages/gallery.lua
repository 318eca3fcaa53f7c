-- Stages that show components side by side, each on a place of its own.
local module = {}

-- Writes its name before each exhibit of a stage, and returns a function that finds one by its component.
function module.open(name)
    local stage, exhibits = GameObject.Find(name), {}
    UHUDFollowTarget.gameCamera, UHUDFollowTarget.uiCamera = Camera.Main, GUIRoot.GetEUICamera()
    local form = Screen.Width / Screen.Height < 1.6 and "<size=17>%s</size>\n<size=14>%s</size>" or "%s\n<size=17>%s</size>"
    local tag = stage:FindChild("tag")
    local all = stage:FindChild("exhibits").Transform
    for i = 0, all.ChildCount - 1 do
        local exhibit = all:GetChild(i).GameObject
        local component, words = exhibit.Name:match("^(.-): (.*)$")
        local label = tag:Clone(GUIRoot.GetEUIRootObj().Transform)
        label:GetComponent("UHUDFollowTarget").target = exhibit.Transform
        label:FindChild("text"):GetComponent("Text").Content = form:format(component, words)
        label:SetActive(true)
        exhibits[component] = exhibit
    end
    return function(component) return exhibits[component] end
end

-- Does something now and then again and again.
function module.every(seconds, act)
    act()
    GameUtil.AddGlobalTimer(seconds, false, act)
end

return module
