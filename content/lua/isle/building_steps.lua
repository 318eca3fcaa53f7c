-- Spreads the building of the isle over many pictures, since whatever is seen for the first time takes the graphics card a while.
local module = {}

local expected = 75 -- steps of the whole building
local steps, share, onStep

local function wait()
    share = math.max(share, math.min(1, steps / expected) * Graphics.CompiledShare)
    onStep(share)
    coroutine.yield()
end

-- Hears how far the isle is, from 0 to 1.
function module.begin(report)
    steps, share, onStep = 0, 0, report
end

-- Waits for the next picture.
function module.nextFrame()
    steps = steps + 1
    wait()
end

-- Waits until all that is new has been drawn; if asked to, until that is compiled, too.
function module.whenDrawn(isCompiled)
    steps = steps + 1
    repeat wait() until not (Graphics.IsBehind or isCompiled and Graphics.IsPreparing)
    while isCompiled and Graphics.IsCompiling do
        local eye = Camera.Main
        eye.Enabled = false -- drawing the isle meanwhile would only take time from compiling
        repeat wait() until not Graphics.IsCompiling
        eye.Enabled = true
        repeat wait() until not Graphics.IsBehind
    end
end

return module
