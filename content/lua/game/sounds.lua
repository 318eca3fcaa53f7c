-- The sounds of the game. Each belongs to a channel, which plays only so many at once.
local module = {}

local names = { yx_anniudianji = "clack", sound_dianji = "click" } -- what the client calls the usual clicks

for channel, count in pairs { ui = 3, steps = 2, environment = 4, weather = 1, skill = 6 } do
    GameUtil.SetSoundMaxCount(channel, count)
end

local function ask(channel, name, volume)
    local player = GameUtil.RequestSound("sound/isle/" .. (names[name] or name) .. ".wav.qvrext", channel, 128)
    if player then
        player.volume = volume
    end
    return player
end

-- Plays a sound once, from a place or, without one, the same everywhere.
function module.play(channel, name, volume, place)
    local player = ask(channel, name, volume)
    if not player then
        return
    end
    if channel == "steps" or channel == "skill" then
        player.pitch = 0.92 + math.random() * 0.16 -- no two blows sound alike
    end
    if place then
        player.Transform.Position = place
        player.minDistance = 4
    end
    player:Play(0, 0, false, place and 1 or 0)
end

-- Fades in a sound that goes on until its player is stopped; gives that, or nil.
function module.keep(channel, name, volume, seconds)
    local player = ask(channel, name, volume)
    if player then
        player:Play(seconds, 0, true, 0)
    end
    return player
end

function PlayUISound(name)
    module.play("ui", name, 0.3)
end

return module
