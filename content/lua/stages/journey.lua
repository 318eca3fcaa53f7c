-- The stage with the chart: whoever clicks an island has got as far as there, and boats sail all the way to it.
local root = GUIRoot.GetEUIRootObj()
local panel, chart = root:FindChild("panel"), GameObject.Find("chart")
local map = chart:GetComponent("MainMap")

local function reach(stage)
    map.p_cur_stage_index = stage
    map:InitRoute()
    map:InitStreamer()
    map:PlayStreamer()
end

local places = { "The jetty", "Pine rock", "The tea house", "Blossom isle", "The pavilion", "Three houses" }
for i, name in ipairs(places) do
    local island = chart:FindChild("panel " .. math.ceil(i / 2) .. "/" .. name)
    island:GetComponent("ObjectClick"):RegClickCallBack(function(event)
        if event == 1 then -- a press; 2 is the end of one
            reach(i - 2)
        end
    end)
    local label = island:GetComponent("LookerCamera")
    label.p_Root, label.m_scene_cam, label.m_canvas, label.m_up_offset = panel:FindChild(name), Camera.Main, root:GetComponent("Canvas"), 110
end
reach(2)
