-- Has a script play the game, and measures how long the main thread itself works: at the start, and for each frame ashore. What
-- the player's own script takes doesn't count.
local world = require "isle.world"

local function worked() -- milliseconds of the thread that asks
    local file = assert(io.open "/proc/thread-self/schedstat")
    local time = file:read "*n" / 1e6
    file:close()
    return time
end

local function tell(what, time)
    print(string.format("measured %s: %.1f", what, time))
end

local player, playing = setmetatable({}, { __index = _G }), 0
player.coroutine = setmetatable({
    resume = function(...)
        local start = worked()
        local result = { coroutine.resume(...) }
        playing = playing + worked() - start
        return unpack(result)
    end,
}, { __index = coroutine })

local last, longest, isAshore = worked(), 0, false
tell("login", last)
GameUtil.AddGlobalTimer(0, false, function()
    local now = worked()
    local time = now - last - playing
    last, playing = now, 0
    if isAshore and time > longest then
        longest = time
        tell("longest", longest)
    elseif not isAshore and world.host() then
        isAshore = true
        tell("ashore", now)
    end
end)

local file = assert(io.open(os.getenv "GAME_PLAYER"))
setfenv(assert(loadstring(file:read "*a", "player")), player)()
file:close()
