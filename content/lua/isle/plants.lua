-- Grass and flowers, which are only there near the camera. The client says which; they are made a few each frame.
local module = {}

local mostEachFrame = 8
local reach = { 36, 44 } -- metres within which they are made, and beyond which they go
local interval = 0.5 -- seconds between two looks at what has changed

local entries, templates, parent
local shown, waiting = {}, {}
local untilLook = 0

-- map: the object with the map's data. made: the templates by their paths.
function module.open(map, made)
    entries = map:GetComponent("MapDynLoadSavingData").dynamicLoadDatas
    templates, parent = made, map.Transform
    SceneQuadtree.Init(map, map.Position, reach[1], reach[2])
end

local function look()
    for _, place in ipairs(SceneQuadtree.GetSwapInQueueObjs()) do
        if shown[place] == nil then
            shown[place] = false -- on its way
            waiting[#waiting + 1] = place
        end
    end
    for _, item in ipairs(SceneQuadtree.GetSwapOutQueueObjs()) do
        if shown[item.gridIndex] then
            shown[item.gridIndex]:Destroy()
        end
        shown[item.gridIndex] = nil
    end
end

local function make(place)
    if shown[place] ~= false then -- it has gone again before its turn came
        return
    end
    local entry = entries[place]
    local thing = templates[entry.path]:Clone(parent)
    thing.Position, thing.Rotation, thing.LocalScale = entry.position, entry.rotation, entry.scale
    shown[place] = thing
end

-- Shows one of each kind at a place, see the rehearsal. Returns what takes them away.
function module.showAll(place)
    local all = {}
    for path, template in pairs(templates) do
        if path:find("/tuft", 1, true) then
            all[#all + 1] = template:Clone(parent)
            all[#all].Position = place
        end
    end
    return function()
        for _, thing in ipairs(all) do
            thing:Destroy()
        end
    end
end

function module.tick(seconds, eye)
    SceneQuadtree.Update(eye)
    untilLook = untilLook - seconds
    if untilLook <= 0 then
        untilLook = interval
        look()
    end
    for _ = 1, math.min(mostEachFrame, #waiting) do
        make(table.remove(waiting))
    end
end

return module
