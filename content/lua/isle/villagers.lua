-- The others on the island: they stroll along the paths, stop for a while, and answer when one speaks near them.
local ground = require "isle.ground"
local nameplates = require "screens.nameplates"
local Walker = require "isle.walker"

local module = {}

local people = {
    { name = "Mei  梅", model = "gardener", x = 3, z = 1, words = { "The blossoms opened this morning.", "小心花苗。" } },
    { name = "Old Tang  唐伯", model = "fisher", x = 8, z = -27, words = { "The sea is calm. A good day.", "今天风平浪静。" } },
    { name = "Lin  林", model = "scholar", x = -14, z = 13, words = { "From the pavilion you can see the whole bay.", "亭子里风景最好。" } },
    { name = "Ayun  阿云", model = "gardener", x = 15, z = 3.6, words = { "Have you heard the wind in the pines?", "听，松涛。" } },
    { name = "Shu  舒", model = "scholar", x = -9, z = -7.6, words = { "I lost count of the lanterns again.", "灯又数乱了。" } },
}

local walkers = {}
local nearby = 5 -- metres within which somebody feels spoken to

local function distance(a, b)
    return math.sqrt((a.x - b.x) ^ 2 + (a.z - b.z) ^ 2)
end

-- The points of all paths within a walk from a place.
local function choose(walker)
    local choices = {}
    for _, path in ipairs(ground.paths) do
        for _, point in ipairs(path) do
            local away = distance(walker, { x = point[1], z = point[2] })
            if away > 3 and away < 15 then
                choices[#choices + 1] = point
            end
        end
    end
    return choices[math.random(#choices)]
end

local function stroll(walker)
    local goal = choose(walker)
    if goal then
        walker:goTo(goal[1] + math.random() * 1.6 - 0.8, goal[2] + math.random() * 1.6 - 0.8, function()
            walker.rest = 2 + math.random() * 7
        end)
    else
        walker.rest = 5
    end
end

function module.open(models, parent)
    for _, person in ipairs(people) do
        local walker = Walker.new(models[person.model], parent, {
            name = person.name, x = person.x, z = person.z, yaw = math.random(360), speed = 1.25 + math.random() * 0.4,
        })
        walker.words, walker.rest = person.words, math.random() * 5
        walkers[#walkers + 1] = walker
        nameplates.add(walker)
    end
end

function module.tick(seconds, host)
    for _, walker in ipairs(walkers) do
        if walker.rest then
            walker.rest = walker.rest - seconds
            if walker.rest <= 0 then
                walker.rest = nil
                stroll(walker)
            end
        end
        -- Whoever comes close for the first time is greeted.
        if not walker.hasGreeted and distance(walker, host) < 3.2 then
            walker.hasGreeted = true
            walker.target, walker.rest = nil, 5
            walker:greet(host)
            nameplates.say(walker, walker.words[1])
        end
        walker:tick(seconds)
    end
end

-- Somebody near the host answers what was said.
function module.hear(text, host)
    local closest, best = nil, nearby
    for _, walker in ipairs(walkers) do
        local away = distance(walker, host)
        if away < best then
            closest, best = walker, away
        end
    end
    if closest then
        closest.target, closest.rest = nil, 4
        closest:greet(host)
        nameplates.say(closest, closest.words[math.random(#closest.words)])
    end
end

return module
