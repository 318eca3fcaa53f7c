-- The connection to the game server: logging in, and what players tell each other. Without a server one plays alone.
local settings = require "game.settings"

local module = {
    isOnline = false,
    ping = nil,     -- milliseconds; nil while unknown
    players = {},   -- the others by their ids, each with name, x, y, z, direction (65536 for a full turn)

    -- Whoever wants to hear of the others sets these.
    onSay = nil,    -- (name, text)
    onEnter = nil,  -- (player)
    onLeave = nil,  -- (player)
    onMove = nil,   -- (player), with time, speed and state besides
    onStrike = nil, -- (player)
    onLink = nil,   -- (isOnline): the connection was lost, or is back
}

local link = VXGameSession.Instance()
local waiting, waited -- gets the answer to a login; for how many seconds now
local patience = 10
local untilPing, untilRetry = 0, nil
local isSentAway
local received, turn = {}, 2 -- messages, each behind its type, and whose turn it is
local mostTime = 0.1 -- seconds that a frame may spend on them, so that no flood stops the game

local slash = 101 -- the skill that everybody has

local function text(stream)
    return stream:unmarshal_Octets():getBytes()
end

-- Sends a message: its length, its number with the low byte first, and what the function writes.
local function send(kind, write)
    if not module.isOnline then
        return
    end
    local body = OctetsStream.OctetsStream()
    write(body)
    local bytes = body:getBytes()
    local frame = OctetsStream.OctetsStream()
    frame:marshal_int(#bytes + 2)
    frame:marshal_byte(kind % 256)
    frame:marshal_byte(math.floor(kind / 256))
    frame:push_bytes(bytes, #bytes)
    link:SendLuaProtocol(34, frame, kind)
end

local function answerLogin(succeeded, reason)
    local answer = waiting
    waiting = nil
    if answer then
        answer(succeeded, reason)
    end
end

local function tell(handler, ...)
    if module[handler] then
        module[handler](...)
    end
end

-- What the server sends, by its number.
local handlers = {
    [1] = function(stream) link:OnPrtc_Challenge(stream) end,
    [2] = function(stream) link:OnPrtc_KeyExchange(stream) end,
    [34] = function(stream) GameUtil.OnPrtc_GameDataSend(stream) end,
    [100] = function(stream) -- welcome
        module.id, settings.userName = stream:unmarshal_int(), text(stream)
        link:SetToken(stream:unmarshal_ulong())
        module.isOnline, module.players = true, {}
        untilPing, untilRetry = 0, nil
        answerLogin(true)
    end,
    [101] = function(stream)
        local reason = text(stream)
        if waiting then
            answerLogin(false, reason)
        else -- somebody else plays under this name now: coming back would only send him away in turn
            isSentAway = true
            tell("onLink", false, reason)
        end
    end,
    [102] = function(stream) -- somebody is here
        local player = { id = stream:unmarshal_int(), name = text(stream) }
        player.x, player.y, player.z = stream:unmarshal_float(), stream:unmarshal_float(), stream:unmarshal_float()
        player.direction = stream:unmarshal_ushort()
        module.players[player.id] = player
        tell("onEnter", player)
    end,
    [103] = function(stream)
        local id = stream:unmarshal_int()
        local player = module.players[id]
        module.players[id] = nil
        if player then
            tell("onLeave", player)
        end
    end,
    [104] = function(stream)
        stream:unmarshal_int()
        tell("onSay", text(stream), text(stream))
    end,
    [110] = function(stream) module.garden = text(stream) end,
    [105] = function()
        link:SetPong()
        module.ping = link:GetPing()
    end,
    [106] = function(stream) -- somebody goes
        local player = module.players[stream:unmarshal_int()]
        if player then
            player.x, player.y, player.z = stream:unmarshal_float(), stream:unmarshal_float(), stream:unmarshal_float()
            player.time, player.direction = stream:unmarshal_double(), stream:unmarshal_ushort()
            player.speed, player.state = stream:unmarshal_ushort() / 256, stream:unmarshal_ushort()
            tell("onMove", player)
        end
    end,
}

-- Handles what has come. What takes too long goes on in the next frame, and the server waits meanwhile.
local function serve(time)
    local latest = Clock.RealTime + time
    while Clock.RealTime < latest do
        if turn > #received then
            received, turn = link:GetProtocols(), 2
            if #received == 0 then
                return
            end
        end
        local stream = received[turn]
        turn = turn + 2
        -- A message that can't be handled costs only itself.
        local succeeded, problem = xpcall(function()
            stream:unmarshal_uint() -- the length
            local handler = handlers[stream:unmarshal_ushort()]
            if handler then
                handler(stream)
            end
        end, debug.traceback)
        if not succeeded then
            Debug.LogError(problem)
        end
    end
end

local function connect(answer)
    waiting, waited = answer, 0
    received = {}
    link:ConnectToServer(settings.serverIP, settings.serverPort, settings.userName, settings.password)
end

-- Logs in; answers with whether it worked and, if not, why.
function module.login(name, password, answer)
    if #name == 0 then
        answer(false, "Who goes ashore?  请输入名字")
        return
    end
    settings.userName, settings.password = name, password
    connect(answer)
end

function module.tick(seconds)
    link:Tick(seconds)
    serve(mostTime)
    if waiting then
        waited = waited + seconds
        if waited > patience then -- the server lets one in and then says nothing
            link:Close()
            OnDisConnect()
        end
    end
    if untilRetry then
        untilRetry = untilRetry - seconds
        if untilRetry <= 0 then
            untilRetry = nil
            connect(function(succeeded)
                if succeeded and module.isOnline then
                    tell("onLink", true)
                else
                    untilRetry = 10
                end
            end)
        end
    end
    untilPing = untilPing - seconds
    if module.isOnline and untilPing <= 0 then
        untilPing = 10
        link:SetPing()
        send(1003, function(body) body:marshal_long(0) end)
    end
end

function module.say(words)
    if module.isOnline then
        send(1002, function(body) body:marshal_Octets(Octets.fromString(words)) end)
    else
        tell("onSay", settings.userName, words)
    end
end

-- Tells the others where the player is: x, y, z, time, direction, speed and state, as the client reports them.
function module.report(move)
    send(1001, function(body)
        body:marshal_float(move.x)
        body:marshal_float(move.y)
        body:marshal_float(move.z)
        body:marshal_double(move.time)
        body:marshal_ushort(math.floor(move.direction) % 65536)
        body:marshal_ushort(math.floor(move.speed * 256 + 0.5))
        body:marshal_ushort(move.state)
    end)
end

-- Tells the server what now stands in the garden.
function module.keepGarden(things)
    module.garden = things
    send(1010, function(body) body:marshal_Octets(Octets.fromString(things)) end)
end

function module.strike()
    send(1004, function(body) body:marshal_ushort(slash) end)
end

function OnObjectPerformSkill(_, skill)
    local player = module.players[skill.who]
    if player then
        tell("onStrike", player)
    end
end

function OnChallengeCheckVersion(version)
    return version == 1
end

function OnDisConnect()
    serve(1) -- the last message may say why
    received = {}
    local wasOnline = module.isOnline
    module.isOnline, module.ping = false, nil
    for id, player in pairs(module.players) do
        module.players[id] = nil
        tell("onLeave", player)
    end
    if wasOnline and not isSentAway then
        untilRetry = 5
        tell("onLink", false)
    end
    answerLogin(true) -- nobody answers: play alone
end

return module
