-- Looks at a stage for a moment, then quits.
local frames = 30
GameUtil.AddGlobalTimer(0, false, function()
    frames = frames - 1
    if frames == 0 then
        print "the stage is open"
        World.Current:Quit()
    end
end)
