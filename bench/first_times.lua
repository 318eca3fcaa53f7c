-- Has scripts play the game, and measures how long the main thread itself works: at the start, and for each frame ashore. What
-- the player's own scripts take doesn't count.
local world = require "isle.world"

local folder = debug.getinfo(1, "S").source:match "^@?(.*)/"

local function worked() -- milliseconds of the thread that asks
    local file = assert(io.open "/proc/thread-self/schedstat")
    local time = file:read "*n" / 1e6
    file:close()
    return time
end

local function tell(what, time)
    print(string.format("measured %.1f %s", time, what))
end

local player, playing = setmetatable({}, { __index = _G }), 0
local lines = {} -- of his scripts, by their names
local doing -- the line at which he is

local function load(script)
    local file = assert(io.open(folder .. "/" .. script))
    local text = file:read "*a"
    file:close()
    lines[script] = {}
    for line in text:gmatch "([^\n]*)\n" do
        table.insert(lines[script], line:match "^%s*(.*)")
    end
    return setfenv(assert(loadstring(text, script)), player)
end

-- The part of the play at which he is, and the line in it.
local function findLine(steps)
    local level, part = 0, ""
    while debug.getinfo(steps, level + 1, "") do
        level = level + 1
    end
    for i = level, 1, -1 do
        local info = debug.getinfo(steps, i, "Sl")
        local line = lines[info.source][info.currentline]
        if not line:find "^%a+%(%a*%)$" then
            return part .. line
        end
        part = line .. " "
    end
end

player.coroutine = setmetatable({
    resume = function(steps, ...)
        local start = worked()
        local result = { coroutine.resume(steps, ...) }
        doing = findLine(steps) or doing
        playing = playing + worked() - start
        return unpack(result)
    end,
}, { __index = coroutine })
player.encore = load "everything.lua"

local last, isAshore = worked(), false
local longest = {} -- frames by what the player does
tell("login", last)
GameUtil.AddGlobalTimer(0, false, function()
    local now = worked()
    local time = now - last - playing
    last, playing = now, 0
    if isAshore and time > (longest[doing] or 0) then
        longest[doing] = time
        tell(doing, time)
    elseif not isAshore and world.host() then
        isAshore = true
        tell("ashore", now)
    end
end)

load "../tests/Desktop.Tests/play.lua"()
