-- Now and then it rains for a while.
local module = {}

local dry, wet = 150, 45 -- seconds
local change = 4 -- seconds until the colours of the picture have followed

local clearAir, rainyAir = { 0.93, 0.86, 0.74 }, { 0.72, 0.76, 0.78 }

local weather, drops
local rainy = 0 -- how much the air is that of a rainy day, from 0 to 1
local untilChange, isRaining = 40, false

-- template: the weather. host: the object around which it rains. camera: the object whose picture gets the colours.
function module.open(template, host, camera)
    local shower = template:Clone()
    weather = shower:GetComponent("Weather")
    weather:SetFollowTarget(host)
    weather:SetLutRainTextureToCamera(camera)
    drops = { shower:FindChild("Rain"), shower:FindChild("Splashes") }
    for _, part in ipairs(drops) do
        part:SetActive(false)
    end
end

function module.turn()
    isRaining = not isRaining
    untilChange = isRaining and wet or dry
    if isRaining then
        weather:SunshineToRain()
    else
        weather:RainToSunshine()
    end
    GameUtil.AddGlobalTimer(change / 2, true, function()
        for _, part in ipairs(drops) do
            part:SetActive(isRaining)
        end
    end)
end

local function tintAir(seconds)
    local wanted = isRaining and 1 or 0
    if rainy ~= wanted then
        rainy = math.max(0, math.min(1, rainy + (wanted * 2 - 1) * seconds / change))
        local color = {}
        for i = 1, 3 do
            color[i] = clearAir[i] + (rainyAir[i] - clearAir[i]) * rainy
        end
        RenderSettings.FogColor = Color.Color(color[1], color[2], color[3], 1)
    end
end

function module.tick(seconds)
    tintAir(seconds)
    untilChange = untilChange - seconds
    if untilChange <= 0 then
        module.turn()
    end
end

return module
