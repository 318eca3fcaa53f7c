-- What travellers do for everybody to see, by the names under which their games tell each other.
local otherPlayers = require "isle.other_players"
local session = require "game.session"

local module = {
    looks = {}, -- lets a person be seen doing it: functions of the person, and of words that belong to it
}

-- The player does something, here and in the games of the others.
function module.act(host, deed, words)
    module.looks[deed](host, words)
    session.act(deed, words or "")
end

function module.open()
    session.onAct = function(player, deed, words)
        local person, look = otherPlayers.person(player), module.looks[deed]
        if person and look then -- a newer game may know others
            look(person, words)
        end
    end
end

return module
