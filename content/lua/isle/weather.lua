-- Now and then it rains for a while, at the same time for everybody.
local air = require "isle.air"
local sounds = require "game.sounds"

local module = {}

local dry, wet = 150, 45 -- seconds
local change = 4 -- seconds until the colours of the picture have followed

local weather, drops, colors, host
local patter -- the sound of the rain; nil while it is dry
local isRaining = false
local dryUntil = 0 -- by the server's clock
local borrowed -- what a drama has in place of the weather: the object around which it storms, or false for a dry sky

-- template: the weather. player: the object around which it rains. camera: the object whose picture gets the colours.
function module.open(template, player, camera)
    local shower = template:Clone()
    weather, host = shower:GetComponent("Weather"), player
    weather:SetFollowTarget(host)
    weather:SetLutRainTextureToCamera(camera)
    colors = camera:GetComponent("TonemappingColorGrading")
    drops = { shower:FindChild("Rain"), shower:FindChild("Splashes") }
    for _, part in ipairs(drops) do
        part:SetActive(false)
    end
end

local function showDrops()
    local isWet = isRaining
    if borrowed ~= nil then
        isWet = borrowed ~= false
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

-- Lets it rain around an object at once, or not at all with false, until it is called without any.
function module.borrow(around)
    borrowed = around
    weather:SetFollowTarget(around or host)
    colors:SetLUTEnabel(around ~= false)
    showDrops()
end

local function now()
    return GameUtil.GetServerMillisecondsTime() / 1000
end

-- Lets the player do without the showers of the next seconds.
function module.stayDry(seconds)
    dryUntil = now() + seconds
end

-- Seconds until the next rain; 0 while it rains.
function module.untilRain()
    local time = now()
    local begins = time - time % (dry + wet) + dry
    while begins < dryUntil do
        begins = begins + dry + wet
    end
    return math.max(0, begins - time)
end

function module.tick()
    local raining = module.untilRain() == 0
    if raining ~= isRaining then
        set(raining)
    end
end

return module
