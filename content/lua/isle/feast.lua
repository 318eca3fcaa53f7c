-- The end of the story: whose turn it is lights the lantern at the pavilion.
local air = require "isle.air"
local dramas = require "isle.dramas"
local hud = require "screens.hud"
local quest = require "isle.quest"
local skyLanterns = require "isle.sky_lanterns"
local talk = require "screens.talk"
local translate = require "game.translate"
local weather = require "isle.weather"

local module = {}

local dusk, night, dawn = 1.4, 240, 30 -- seconds of the evening on which it burns for the first time
local pause = 20 -- seconds between two flights of lanterns in that night

local lantern, story, others
local isNew = false -- whether it burns and the story of that is still to come

local function burn()
    lantern:GetComponent("Renderer").Material:SetFloat("_Strength", 1.3)
end

-- The night of the feast. It stays dry, and lanterns rise until the morning comes.
local function celebrate()
    weather.stayDry(night + dawn)
    weather.tick() -- a shower gives way now: the day that it brings would end the night
    air.set("night", dusk)
    local flights = GameUtil.AddGlobalTimer(pause, false, function()
        if not dramas.isOn() then
            skyLanterns.releaseEverywhere(others)
        end
    end)
    GameUtil.AddGlobalTimer(night, true, function()
        GameUtil.RemoveGlobalTimer(flights)
        air.set("day", dawn)
    end)
end

-- Tells the story when it has become dark, and when nobody else has something to tell.
local function tellStory(host)
    GameUtil.AddGlobalTimer(dusk, true, function()
        if talk.isOn() or dramas.isOn() then
            tellStory(host)
            return
        end
        dramas.tell(story, function()
            isNew = false
            quest.did "light"
            hud.addLine(nil, translate("%s has lit the lantern. The isle says thank you.", host.name))
        end, lantern)
    end)
end

local function light(host)
    host:act("greet")
    isNew = true
    burn()
    celebrate()
    tellStory(host)
end

-- Asks whether to light it.
local function ask(host)
    if isNew then
        return
    end
    host:stop()
    local isLit
    talk.with(host, host, function(say, ask)
        say "Here it hangs, dry and dark."
        isLit = ask("Jun's light is still burning.", "Light the lantern.", "Wait a little.") == 1
    end, function()
        if isLit then
            light(host)
        end
    end)
end

-- drama: what is seen when the lantern burns. hanging: the lantern. onPosts: those by the ways.
function module.open(host, drama, hanging, onPosts)
    story, lantern, others = drama, hanging, onPosts
    if quest.isDone "light" then
        burn()
    end
    quest.whenThere("light", function() ask(host) end)
end

return module
