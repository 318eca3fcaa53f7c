-- Goes ashore by itself, and leaves the game once its own server is there too.
local session = require "game.session"
local patience = 180 -- seconds for a server that starts late; the game tries again and again
local start = Clock.RealTime
local hasEntered = false
GameUtil.AddGlobalTimer(0.1, false, function()
    local screen = GUIRoot.GetEUIRootObj()
    local isAshore = screen:FindChild "hud" and not GameObject.Find "main_bg" -- the login's picture
    if not hasEntered and screen:FindChild "login/card/enter" then
        hasEntered = true
        require("screens.login").enter()
    elseif isAshore and session.isOnline then
        World.Current:Quit()
    elseif Clock.RealTime > start + patience then
        World.Current:Quit()
        error(isAshore and "nobody can join the game's own server" or "nobody gets ashore")
    end
end)
