-- Goes ashore by itself, for pictures of the isle: ./run --lua scripts/ashore.lua --frames 900 --shot picture.png
local watch
watch = GameUtil.AddGlobalTimer(0.1, false, function()
    if GUIRoot.GetEUIRootObj():FindChild("login/card/enter") then
        GameUtil.RemoveGlobalTimer(watch)
        require("screens.login").enter()
    end
end)
