-- The stage for comments: tells the evening in the bay again and again, and sends what is written about it over the picture.
local assets = require "game.assets"
local screen = require "game.screen"

local panel = GUIRoot.GetEUIRootObj():FindChild("panel")
local comments, field = panel:FindChild("comments"), panel:FindChild("field")
local running, waiting = {}, {} -- comments in the order in which they go, and new words
local story, isTyping

for i = 1, 6 do
    running[i] = screen.part(comments, ("line %d/comment %d"):format((i - 1) % 3 + 1, i), "EUITweenPosition")
end

-- Sends the next comment that isn't on its way, with new words if somebody has written some.
local function send()
    for i, tween in ipairs(running) do
        if not tween.Enabled and not isTyping then
            if #waiting > 0 then
                tween:GetComponent("Text").Content = table.remove(waiting, 1)
            end
            tween:PlayForward() -- it went back last
            tween:ResetToBeginning()
            table.insert(running, table.remove(running, i))
            return
        end
    end
end
GameUtil.AddGlobalTimer(1.6, false, send)

local function listen()
    field:GetComponent("InputFieldExtend"):RegisterCommitCallback(function(input, words)
        if words ~= "" then
            waiting[#waiting + 1] = words
            input.Text = ""
        end
        listen()
    end)
end
listen()

function BarrageInputPop()
    isTyping = true
    GameUtil.InputFieldPopUpHandle(story, 0, comments)
end

function BarrageInputHide()
    if isTyping then
        isTyping = false
        GameUtil.InputFieldHideHandle(story, 0, comments)
    end
end

screen.canClose(panel, function() GameUtil.CutSceneControl(story, 1) end)

local volume = screen.part(panel, "volume/slider", "Slider")
panel:AddEngineEventListener(volume.OnValueChanged, function(share) GameUtil.SetCGVolume(share, share) end)

assets.load({ bay = "arts/drama/bay.template.qvrext" }, function(loaded)
    local function tell()
        story = loaded.bay:Clone()
        story:GetComponent("Cutscene").Ended:AddListener(function()
            story:Destroy()
            tell()
        end)
        GameUtil.PlayCG(story)
    end
    tell()
end)
