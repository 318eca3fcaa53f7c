-- Plays the game as a visitor would: logs in, walks, speaks, leaves. An error ends the run with a failure.
-- Run it with: ./run --lua tests/Play/island.lua --frames 6000 --shot island.png
local login = require "screens.login"
local world = require "isle.world"

local steps, waited = {}, 0
local patience = 60 -- seconds that a step may take

local function step(name, isDone, action)
    steps[#steps + 1] = { name = name, isDone = isDone, action = action }
end

local function distance(x, z)
    local host = world.host()
    return math.sqrt((host.x - x) ^ 2 + (host.z - z) ^ 2)
end

step("the login screen shows", function() return login.isOpen() end, function() login.enter() end)
step("the island is there", function() return world.host() ~= nil end, function()
    world:onClickGround({ x = 6, y = 2, z = -20 })
end)
step("the visitor walks to where was clicked", function() return distance(6, -20) < 1 end, function()
    world.say("Good morning! 早上好！")
end)
step("the words are heard", function() return world.lastHeard() == "Good morning! 早上好！" end, function()
    world:onClickGround({ x = 4, y = 2, z = -9 })
end)
step("the visitor reaches the village", function() return distance(4, -9) < 1.5 end, function()
    print("The visitor has been everywhere.")
    World.Current:Quit()
end)

GameUtil.AddGlobalTimer(0.1, false, function()
    local current = steps[1]
    if not current then
        return
    end
    waited = waited + 0.1
    if current.isDone() then
        table.remove(steps, 1)
        waited = 0
        current.action()
    elseif waited > patience then
        steps = {}
        World.Current:Quit()
        error("in vain waited until " .. current.name)
    end
end)
