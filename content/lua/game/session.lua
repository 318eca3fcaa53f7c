-- The connection to the game server. Whoever wants to hear of others sets the functions below.
local settings = require "game.settings"

local module = {
    onSay = nil, -- (name, text)
    ping = nil,  -- milliseconds; nil while unknown
}

-- Logs in; answers with whether it worked and, if not, why.
function module.login(name, password, answer)
    if #name == 0 then
        answer(false, "Who goes ashore?  请输入名字")
        return
    end
    settings.userName = name
    GameUtil.AddGlobalTimer(0.25, true, function() answer(true) end)
end

function module.say(text)
    if module.onSay then
        module.onSay(settings.userName, text)
    end
end

return module
