-- The light and the air of the isle. They change softly from one mood to another; a drama may bring a mood of its own.
local Vector3 = require "Types.Vector3"

local module = {}

-- Numbers and lists of them: colours as red, green and blue; sun: degrees up and around; glow: how bright lanterns are;
-- pools: how much they light the ground.
local moods = {
    day = {
        fog = { 0.93, 0.86, 0.74 }, density = 0.0062, ambient = { 0.52, 0.55, 0.62 }, light = { 1, 0.9, 0.74 }, strength = 1.05,
        sun = { 38, -52 }, top = { 0.42, 0.69, 0.78 }, cloud = { 1, 0.96, 0.9 }, clouds = 0.5, glow = 1.15, pools = 0,
        sea = { 0.23, 0.54, 0.59 }, shallows = { 0.49, 0.77, 0.72 }, foam = { 0.97, 0.94, 0.87 },
    },
    rain = {
        fog = { 0.72, 0.76, 0.78 }, density = 0.009, ambient = { 0.5, 0.54, 0.6 }, light = { 0.86, 0.88, 0.88 }, strength = 0.7,
        sun = { 38, -52 }, top = { 0.5, 0.6, 0.66 }, cloud = { 0.8, 0.82, 0.84 }, clouds = 0.85, glow = 1.15, pools = 0,
        sea = { 0.24, 0.46, 0.51 }, shallows = { 0.44, 0.62, 0.6 }, foam = { 0.86, 0.86, 0.84 },
    },
    evening = {
        fog = { 0.82, 0.6, 0.52 }, density = 0.0062, ambient = { 0.4, 0.38, 0.52 }, light = { 1, 0.64, 0.42 }, strength = 0.85,
        sun = { 16, -64 }, top = { 0.24, 0.3, 0.48 }, cloud = { 0.96, 0.66, 0.52 }, clouds = 0.6, glow = 1.35, pools = 0.35,
        sea = { 0.2, 0.33, 0.44 }, shallows = { 0.45, 0.48, 0.53 }, foam = { 0.92, 0.78, 0.68 },
    },
    storm = {
        fog = { 0.07, 0.1, 0.16 }, density = 0.013, ambient = { 0.15, 0.19, 0.29 }, light = { 0.42, 0.52, 0.74 }, strength = 0.34,
        sun = { 52, -20 }, top = { 0.03, 0.05, 0.1 }, cloud = { 0.16, 0.2, 0.28 }, clouds = 0.95, glow = 0.25, pools = 0,
        sea = { 0.05, 0.11, 0.16 }, shallows = { 0.09, 0.17, 0.21 }, foam = { 0.3, 0.35, 0.4 },
    },
    lightning = {
        fog = { 0.4, 0.47, 0.6 }, density = 0.011, ambient = { 0.6, 0.68, 0.85 }, light = { 0.9, 0.95, 1 }, strength = 1.3,
        sun = { 52, -20 }, top = { 0.3, 0.36, 0.5 }, cloud = { 0.8, 0.85, 0.95 }, clouds = 0.95, glow = 0.25, pools = 0,
        sea = { 0.2, 0.32, 0.42 }, shallows = { 0.3, 0.45, 0.52 }, foam = { 0.8, 0.85, 0.9 },
    },
    night = {
        fog = { 0.2, 0.23, 0.36 }, density = 0.007, ambient = { 0.27, 0.31, 0.47 }, light = { 0.6, 0.66, 0.9 }, strength = 0.42,
        sun = { 46, -30 }, top = { 0.07, 0.1, 0.24 }, cloud = { 0.42, 0.4, 0.55 }, clouds = 0.4, glow = 1.5, pools = 1,
        sea = { 0.07, 0.15, 0.26 }, shallows = { 0.13, 0.23, 0.34 }, foam = { 0.42, 0.44, 0.54 },
    },
}

local candlelight = { 0.7, 0.42, 0.2 } -- that lanterns cast

local sun, sky, sea, ground, lanterns
local now, from = {}, nil
local usual, chosen, borrowed = "day", nil, nil -- that of the weather, one that the player has chosen, and that of a drama
local progress, duration = 1, 1

local function each(change)
    for name, value in pairs(moods.day) do
        if type(value) == "table" then
            now[name] = now[name] or {}
            for i = 1, #value do
                now[name][i] = change(name, i)
            end
        else
            now[name] = change(name)
        end
    end
end

local function read(mood, name, i)
    return i and mood[name][i] or mood[name]
end

local function color(name)
    return Color.Color(now[name][1], now[name][2], now[name][3], 1)
end

local function show()
    RenderSettings.FogDensity, RenderSettings.FogColor, RenderSettings.AmbientLight = now.density, color "fog", color "ambient"
    sun.Color, sun.Intensity = color "light", now.strength
    sun.Transform.EulerAngles = Vector3.new(now.sun[1], now.sun[2], 0)
    sky:SetColor("_TopColor", color "top")
    sky:SetColor("_CloudColor", color "cloud")
    sky:SetFloat("_Clouds", now.clouds)
    sea:SetColor("ot_DeepWaterColorUnlit", color "sea")
    sea:SetColor("_Shallows", color "shallows")
    sea:SetColor("_Foam", color "foam")
    ground:SetColor("_Lanterns", Color.Color(candlelight[1] * now.pools, candlelight[2] * now.pools, candlelight[3] * now.pools, 1))
    for _, material in ipairs(lanterns) do
        material:SetFloat("_Strength", now.glow)
    end
end

-- Goes to the mood that counts in some seconds. mood: the new one among those; nil for none.
local function go(mood, seconds)
    if mood and not moods[mood] then
        error(("there is no mood %q"):format(mood), 3)
    end
    from, progress, duration = {}, 0, math.max(seconds, 0.001)
    for name, value in pairs(now) do
        from[name] = type(value) == "table" and { unpack(value) } or value
    end
end

-- light: the sun. eye: the camera that draws the sky. water and land: the materials of sea and ground. glowing: those of what is lit from within.
function module.open(light, eye, water, land, glowing)
    sun, sky, sea, ground, lanterns = light, eye:GetComponent("CameraSky").Material, water, land, glowing
    each(function(name, i) return read(moods.day, name, i) end)
    show()
end

-- Adds a mood: the values by which it differs from the day.
function module.add(name, mood)
    moods[name] = setmetatable(mood, { __index = moods.day })
end

-- What the day is like.
function module.set(mood, seconds)
    go(mood, seconds)
    usual = mood
end

-- Shows the player's own choice in place of the usual day, until it is called without one.
function module.choose(mood, seconds)
    go(mood, seconds)
    chosen = mood
end

-- Shows another mood until it is called without one.
function module.borrow(mood, seconds)
    go(mood, seconds)
    borrowed = mood
    if seconds == 0 then
        module.tick(1) -- or the next picture would still have the old light
    end
end

function module.tick(seconds)
    if progress == 1 then
        return
    end
    progress = math.min(1, progress + seconds / duration)
    local goal = moods[borrowed or usual == "day" and chosen or usual]
    each(function(name, i)
        local start = read(from, name, i)
        return start + (read(goal, name, i) - start) * progress
    end)
    show()
end

return module
