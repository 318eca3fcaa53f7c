-- What lies over the world: where one is, how the connection is, and the talk.
local screen = require "game.screen"
local session = require "game.session"
local Vector2 = require "Types.Vector2"

local module = {}

local panel, state, lines, back, input
local said = {}
local mostLines = 6
local helpTime = 9 -- seconds that the help stays

local function showState()
    local ping = session.ping and string.format("%d ms", session.ping) or "offline"
    state.Content = string.format("%s   ·   %d fps", ping, math.floor(GameUtil.GetFPS() + 0.5))
end

function module.open(template, onSay, onStrike)
    panel = screen.open(template)
    screen.onClick(panel, "strike", onStrike)
    state = screen.part(panel, "state/text", "Text")
    lines = screen.part(panel, "chat/lines", "Text")
    back = screen.part(panel, "chat/back", "RectTransform")
    input = screen.part(panel, "chat/input", "InputField")
    local object = panel:FindChild("chat/input")
    object:AddEngineEventListener(input.OnEndEdit, function(text)
        text = VXChatUtility.PreProcessChatInput(text):match("^%s*(.-)%s*$")
        if #text > 0 then
            input.Text = ""
            onSay(text)
        end
    end)
    screen.fade(panel, 0, 1, 0.8)
    showState()
    GameUtil.AddGlobalTimer(0.5, false, showState)
    GameUtil.AddGlobalTimer(helpTime, true, function() screen.fade(panel:FindChild("help"), 1, 0, 1.2) end)
    return panel:FindChild("names")
end

-- Shows on the sparring button how long one has to rest.
function module.showRest(coolDown)
    GameUtil.AddEUICoolDownComponent(panel:FindChild("strike/rest"), coolDown, true, nil, panel:FindChild("strike/seconds"))
end

-- What players write is shown as it is, not obeyed.
local function plain(text)
    return (text:gsub("<", "‹"):gsub(">", "›"))
end

-- Adds a line to the talk.
function module.addLine(name, text)
    local line = text
    if name then
        line = "<color=#ffdc93>" .. plain(name) .. "</color>  " .. plain(text)
    end
    said[#said + 1] = line
    if #said > mostLines then
        table.remove(said, 1)
    end
    lines.Content = table.concat(said, "\n")
    back.SizeDelta = Vector2.new(0, lines.PreferredHeight + 24)
end

return module
