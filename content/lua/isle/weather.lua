-- Now and then it rains for a while, at the same time for everybody.
local air = require "isle.air"

local module = {}

local dry, wet = 150, 45 -- seconds
local change = 4 -- seconds until the colours of the picture have followed

local weather, drops, colors, host
local isRaining = false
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

-- Seconds until the next rain; 0 while it rains.
function module.untilRain()
    return math.max(0, dry - GameUtil.GetServerMillisecondsTime() / 1000 % (dry + wet))
end

function module.tick()
    local raining = GameUtil.GetServerMillisecondsTime() / 1000 % (dry + wet) > dry
    if raining ~= isRaining then
        set(raining)
    end
end

return module
