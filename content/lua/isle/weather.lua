-- Now and then it rains for a while, at the same time for everybody.
local air = require "isle.air"
local sounds = require "game.sounds"

local module = {}

local dry, wet = 150, 45 -- seconds
local change = 4 -- seconds until the colours of the picture have followed

local weather, drops, colors, host
local patter -- the sound of the rain; nil while it is dry
local isRaining = false
local dryUntil = 0 -- in game time, which nobody sets back
local isBorrowed, storm = false, nil -- whether a drama has a weather of its own, and around which object it storms then; nil for a dry sky

-- template: the weather. player: the object around which it rains. camera: the object whose picture gets the colours.
function module.open(template, player, camera)
    local shower = template:Clone()
    weather, host = shower:GetComponent("Weather"), player
    weather:SetFollowTarget(host)
    weather:SetLutRainTextureToCamera(camera)
    colors = camera:GetComponent("TonemappingColorGrading")
    drops = {}
    for i = 1, shower.Transform.ChildCount do
        drops[i] = shower.Transform:GetChild(i - 1).GameObject
        drops[i]:SetActive(false)
    end
end

local function showDrops()
    local isWet = isRaining
    if isBorrowed then
        isWet = storm ~= nil
    end
    for _, part in ipairs(drops) do
        part:SetActive(isWet)
    end
    if isWet and not patter then
        patter = sounds.keep("weather", "rain", 0.2, change / 2)
    elseif patter and not isWet then
        patter:Stop(change / 2)
        patter = nil
    end
end

local function set(raining)
    isRaining = raining
    air.set(raining and "rain" or "day", change)
    if raining then
        weather:SunshineToRain()
    else
        weather:RainToSunshine()
    end
    GameUtil.AddGlobalTimer(change / 2, true, showDrops)
end

local function choose(borrowed, around)
    isBorrowed, storm = borrowed, around
    weather:SetFollowTarget(around or host)
    colors:SetLUTEnabel(around ~= nil or not borrowed)
    showDrops()
end

-- Lets it rain around an object at once, or nowhere without one, until the weather is given back.
function module.borrow(around)
    choose(true, around)
end

function module.giveBack()
    choose(false, nil)
end

-- Lets the player do without the showers of the next seconds.
function module.stayDry(seconds)
    dryUntil = Clock.Time + seconds
end

-- Seconds until the next rain; 0 while it rains.
function module.untilRain()
    local spared = math.max(0, dryUntil - Clock.Time)
    local time = (GameUtil.GetServerMillisecondsTime() / 1000 + spared) % (dry + wet)
    return spared + math.max(0, dry - time)
end

function module.tick()
    local raining = module.untilRain() == 0
    if raining ~= isRaining then
        set(raining)
    end
end

return module
