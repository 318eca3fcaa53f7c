-- The sounds of buttons. The client asks for them by name.
local module = {}

local files = { yx_anniudianji = "clack" } -- the usual click
local source

function PlayUISound(name)
    GameUtil.AsyncLoad("sound/isle/" .. (files[name] or name) .. ".wav.qvrext", function(clip)
        if clip then
            source = source or GameObject.GameObject("interface sounds"):AddComponent("AudioSource")
            source:PlayOnce(clip, 0.3)
        end
    end)
end

return module
