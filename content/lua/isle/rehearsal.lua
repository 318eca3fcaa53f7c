-- Shows once what is seen only later, while the isle is still covered: at the first sight of each thing the graphics card
-- compiles how it is drawn, which would be a jerk.
local bout = require "isle.bout"
local clearView = require "isle.clear_view"
local dramas = require "isle.dramas"
local effects = require "game.effects"
local garden = require "isle.garden"
local imageEffects = require "isle.image_effects"
local journal = require "screens.journal"
local plants = require "isle.plants"
local routine = require "game.routine"
local shadows = require "isle.shadows"
local sheet = require "screens.sheet"
local stall = require "screens.stall"
local weather = require "isle.weather"
local Vector3 = require "Types.Vector3"

local module = {}

local names = { "slash", "strike", "blessing", "greeting", "ember", "petals", "dust", "goal", "project_waring_radar_red_360" }
local needed = 3 -- more frames until every effect has something to see
local patience = 30 -- frames until their files are there

-- Without the isle behind them, since they take long enough by themselves.
local function showPanels(nextFrame)
    local root, eye = GUIRoot.GetEUIRootObj(), Camera.Main
    local function show(panel, prepare)
        panel:SetActive(true)
        prepare()
        nextFrame()
        panel:SetActive(false)
    end
    eye.Enabled = false
    show(root:FindChild "journal/book", journal.fill)
    show(root:FindChild "stall/board", stall.rehearse)
    show(root:FindChild "sheet/board", function()
        sheet.prepare()
        nextFrame() -- the panel shows the figure only once that is drawn
    end)
    show(root:FindChild "map/board", function() end)
    show(root:FindChildDirect "talk", function() end) -- others below have this name, too
    eye.Enabled = true
end

-- Plays effects until their files are there, since what the client lends is empty before.
local function loadEffects(place, nextFrame)
    local playing, empty = {}, {}
    for _, name in ipairs(names) do
        local effect = effects.ask(name, place, nil, 1)
        if effect then -- the client may have none to lend
            effect.Stable = true
            effect:Play(-1)
            playing[#playing + 1], empty[#empty + 1] = effect, effect
        end
    end
    for _ = 1, patience do
        for i = #empty, 1, -1 do
            if empty[i].Transform.ChildCount > 0 then
                table.remove(empty, i)
            end
        end
        if #empty == 0 then
            break
        end
        nextFrame()
    end
    return playing
end

local function play(effect, place)
    effect:Play(-1)
    local mark = effect:GetComponentInChildren("FXTweenProjectorMan")
    if mark then
        mark:SetPosition(place)
        mark:SetFxRadius(2)
    end
end

local function showEffects(host, nextFrame)
    local playing = loadEffects(host:position() + Vector3.new(0, 0.1, 0), nextFrame)
    for _, effect in ipairs(playing) do
        play(effect, host:position())
    end
    nextFrame()
    host:leaveTrail(0.1)
    host:flash()
    local removePlants = plants.showAll(host:position())
    weather.borrow(host.body)
    for _ = 1, needed do
        nextFrame()
    end
    weather.giveBack()
    removePlants()
    for _, effect in ipairs(playing) do
        effect.Stable = false -- goes back to the client
        effect:Stop()
    end
end

-- host: stands in front of the camera. proceed: waits for the next picture, and if asked to, until all is compiled. In each of
-- these pictures the client also tries out one way in which people flash, fade or dissolve.
function module.play(host, proceed)
    local function nextFrame(...)
        plants.tick(1, host:position()) -- so that none come up before the player's eyes
        proceed(...)
    end
    local function effectsAround(wait)
        showEffects(host, wait)
    end
    routine.together(nextFrame, effectsAround, clearView.rehearse, imageEffects.rehearse)
    showPanels(nextFrame)
    local clearGarden = garden.showAll()
    routine.together(nextFrame, dramas.rehearse, clearView.rehearse) -- their depth of field parts the other image effects
    clearGarden()
    shadows.rehearse(nextFrame)
    garden.rehearse(nextFrame) -- by itself, since it has an eye of its own
    bout.rehearse(nextFrame) -- last, since it waits for the shaders of all others
end

return module
