-- The functions that the client calls by name. Everything else is reached from here.
local screen = require "game.screen"
local session = require "game.session"
local settings = require "game.settings"

local game = {} -- set by StartGame: the screen or world that gets the frames
local module = {}
local wasTyping -- in the last frame: the key that ends typing does nothing else

-- Hands the frames over to a table with optional functions tick, lateTick, onClickGround and onKey.
function module.show(shown)
    game = shown
end

local function pass(name, ...)
    local handler = game[name]
    if handler then
        handler(game, ...)
    end
end

function SetUserName(name, password, ip, port)
    settings.userName, settings.password = name, password
    settings.serverIP, settings.serverPort = ip, port
end

function SetOffline(on) settings.isOffline = on end
function SetAutoUITest(on) settings.isAutoTest = on end

-- Switches of tools and editions that this game doesn't have.
local function ignore() end
SetCreateConsole, SetSelectPrivateServiceEditor, SetIsNetwork = ignore, ignore, ignore
SetBeta, SetEnableLuaPrint, SetSkillEditor = ignore, ignore, ignore
SetUseExpansionPack, SetCustomRes, SetHideUpdate, SetHideVersion = ignore, ignore, ignore, ignore
SendLogPoint = ignore

-- The kinds of game data that the scripts read themselves, and the resources that stay loaded.
function GetGameDataSendFilter() return {} end
function GetDontReleaseResPath() return { "arts/ui/button.sprite.qvrext" } end

function StartGame()
    GameUtil.SetLoadTimeLimit(0.005) -- seconds of a frame that loading may take
    require("screens.login").open()
end

-- What a store's reviewers get: the same game, in which nobody has taken the health notice away yet.
function StartMiniGame()
    local notice = GUIRoot.GetEUIRootObj():FindChild("uilogin_health_v2")
    if notice then notice:Destroy() end
    GameUtil.CreateGameUpdateBackgroundDialog()
    StartGame()
end

function TickGame(seconds)
    session.tick(seconds)
    pass("tick", seconds)
end

function LateTickGame(seconds)
    pass("lateTick", seconds)
    wasTyping = UserInput.IsTyping
end

function OnClickGround(point) pass("onClickGround", point) end
OnDblClkGround = OnClickGround
function OnKeyboard(code) pass("onKey", code) end
function OnShake() pass("onShake") end
OnClickScreen, _GlobleOnTouch = ignore, ignore

-- The back key ends typing or closes what is open; else it asks whether to leave.
function OnReturnFunction(down)
    if down and not wasTyping and not screen.closeOne() then
        GameObject.Find("EntryPoint"):GetComponent("ShowQuitTips"):ShowQuitHint()
    end
end

function OnScreenSizeChange(oldWidth, oldHeight, width, height) pass("onResize", width, height) end
function OnApplicationPause(paused) pass("onPause", paused) end
function OnApplicationQuit() pass("onQuit") end

-- Names a function for messages about failing callbacks.
function FormatFunctionInfo(callback)
    if type(callback) ~= "function" then return tostring(callback) end
    local info = debug.getinfo(callback, "S")
    return string.format("%s:%d", info.short_src, info.linedefined)
end

return module
