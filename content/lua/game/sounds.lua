-- The sounds of the game. Each belongs to a channel, which plays only so many at once.
local module = {}

local names = { yx_anniudianji = "clack", sound_dianji = "click" } -- what the client calls the usual clicks

for channel, count in pairs { ui = 3, environment = 4, skill = 6 } do
    GameUtil.SetSoundMaxCount(channel, count)
end

-- Plays a sound once, from a place or, without one, the same everywhere.
function module.play(channel, name, volume, place)
    local player = GameUtil.RequestSound("sound/isle/" .. (names[name] or name) .. ".wav.qvrext", channel, 128)
    if not player then
        return
    end
    player.volume = volume
    if place then
        player.Transform.Position = place
        player.minDistance = 4
    end
    player:Play(0, 0, false, place and 1 or 0)
end

function PlayUISound(name)
    module.play("ui", name, 0.3)
end

return module
