-- The developers' console: it shows warnings and errors, and runs what is typed as Lua.
local assets = require "game.assets"
local screen = require "game.screen"

local plain = 3 -- the kind of message that tells of nothing wrong
local mostLines, longest = 40, 400 -- lines, and letters of each

local lines = {}
local panel, shown, input
local isLoading = false

local function add(text)
    lines[#lines + 1] = text:sub(1, longest)
    if #lines > mostLines then
        table.remove(lines, 1)
    end
    if shown then
        shown.Content = table.concat(lines, "\n")
    end
end

-- Gives the value of what was typed, or the error.
local function run(typed)
    local chunk, problem = loadstring("return " .. typed)
    if not chunk then
        chunk, problem = loadstring(typed)
    end
    if not chunk then
        return problem
    end
    local _, answer = pcall(chunk)
    return tostring(answer)
end

local function open(template)
    panel = screen.open(template)
    shown, input = screen.part(panel, "view/lines", "Text"), screen.part(panel, "input", "InputField")
    panel:FindChild("input"):AddEngineEventListener(input.OnEndEdit, function(typed)
        if UserInput.NamedButtonWentDown("Submit") and #typed > 0 then
            input.Text = ""
            add("> " .. typed)
            add(run(typed))
            input:Activate()
        elseif UserInput.WentDown(KeyCode.Escape) then
            panel:SetActive(false)
        end
    end)
    screen.canClose(panel, ToggleDebugConsole)
    add "What you type runs as Lua: GameUtil.ShowFPS(true)"
end

-- The client tells of the keys that open it.
function ToggleDebugConsole()
    if panel then
        panel:SetActive(not panel.ActiveSelf)
        panel.Transform:SetAsLastSibling()
        if panel.ActiveSelf then
            input:Activate()
        end
    elseif not isLoading then
        isLoading = true
        assets.load({ console = "arts/ui/console.template.qvrext" }, function(loaded)
            open(loaded.console)
            ToggleDebugConsole()
        end)
    end
end

-- Plain messages are for the log file.
function OnEngineLog(kind, text)
    if kind ~= plain then
        add(text)
    end
end
