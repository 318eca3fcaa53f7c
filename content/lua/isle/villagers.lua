-- The others on the island: they go their rounds, stop here and there, and answer when one speaks near them.
local nameplates = require "screens.nameplates"
local Walker = require "isle.walker"

local module = {}

-- Each one's places, x and z, one after the other.
local people = {
    {
        name = "Mei  梅", model = "gardener", words = { "The blossoms opened this morning.", "小心花苗。" },
        round = { { 3, 1 }, { -4, 5 }, { -13, 5 }, { -9, -6 } },
    },
    {
        name = "Old Tang  唐伯", model = "fisher", words = { "The sea is calm. A good day.", "今天风平浪静。" },
        round = { { 8, -27 }, { 9, -47 }, { 3, -15 } },
    },
    {
        name = "Lin  林", model = "scholar", words = { "From the pavilion you can see the whole bay.", "亭子里风景最好。" },
        round = { { -14, 13 }, { -15, 17 }, { -20, 11 }, { -5, 4 } },
    },
    {
        name = "Ayun  阿云", model = "weaver", words = { "Have you heard the wind in the pines?", "听，松涛。" },
        round = { { 15, 2 }, { 21, 11 }, { 20, 23 }, { 4, 4 } },
    },
    {
        name = "Shu  舒", model = "keeper", words = { "I lost count of the lanterns again.", "灯又数乱了。" },
        round = { { -9, -7 }, { -21, -6 }, { 1, -16 }, { 10, -6 } },
    },
}

local walkers = {}
local nearby = 5 -- metres within which somebody feels spoken to

local function distance(a, b)
    return math.sqrt((a.x - b.x) ^ 2 + (a.z - b.z) ^ 2)
end

local function walkOn(walker)
    walker.stop = walker.stop % #walker.round + 1
    local place = walker.round[walker.stop]
    walker:goTo(place[1] + math.random() * 1.6 - 0.8, place[2] + math.random() * 1.6 - 0.8, function()
        walker.rest = 2 + math.random() * 7
    end)
    walker.rest = not walker.target and 5 or nil
end

function module.open(models, parent)
    for _, person in ipairs(people) do
        local home = person.round[1]
        local walker = Walker.new(models[person.model], parent, {
            name = person.name, x = home[1], z = home[2], yaw = math.random(360), speed = 1.25 + math.random() * 0.4,
        })
        walker.words, walker.round, walker.stop, walker.rest = person.words, person.round, 1, math.random() * 5
        walkers[#walkers + 1] = walker
        nameplates.add(walker)
    end
end

function module.tick(seconds, host)
    for _, walker in ipairs(walkers) do
        if walker.rest then
            walker.rest = walker.rest - seconds
            if walker.rest <= 0 then
                walkOn(walker)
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
