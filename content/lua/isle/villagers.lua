-- The others on the island: they go their rounds, stop here and there, and answer when one speaks near them.
local effects = require "game.effects"
local nameplates = require "screens.nameplates"
local Person = require "isle.person"
local Vector3 = require "Types.Vector3"
local story = require "isle.story"
local view = require "isle.view"

local module = {}

-- Each one's places, x and z, one after the other.
local people = {
    {
        name = "Mei  梅", model = "gardener", words = { "The blossoms opened this morning.", "小心花苗。" },
        round = { { 3, 1 }, { -4, 5 }, { -13, 5 }, { -9, -6 } },
    },
    {
        name = "Old Tang  唐伯", model = "fisher", words = { "Shall I tell you of the first lantern?", "想听第一盏灯的故事吗？" },
        story = "legend", play = story.tell, moral = "Tonight it is your turn.  今晚轮到你了。",
        round = { { 8, -27 }, { 9, -47 }, { 3, -15 } },
    },
    {
        name = "Lin  林", model = "scholar", words = { "From the pavilion you can see the whole bay.", "亭子里风景最好。" },
        story = "bay", play = story.show, moral = "One evening it was forty-one.  有一晚，是四十一。",
        round = { { -14, 13 }, { -15, 17 }, { -20, 11 }, { -5, 4 } },
    },
    {
        name = "Ayun  阿云", model = "weaver", words = { "Have you heard the wind in the pines?", "听，松涛。" },
        round = { { 15, 2 }, { 21, 11 }, { 20, 23 }, { 4, 4 } },
    },
    {
        name = "Shu  舒", model = "keeper", words = { "I lost count of the lanterns again.", "灯又数乱了。" },
        story = "lanterns", play = story.fly, moral = "Forty-two. It was forty-one on the way down.  四十二？",
        round = { { -9, -7 }, { -21, -6 }, { 1, -16 }, { 10, -6 } },
    },
}

local everybody = {}
local nearby = 5 -- metres within which somebody feels spoken to

local function distance(a, b)
    return math.sqrt((a.x - b.x) ^ 2 + (a.z - b.z) ^ 2)
end

local function walkOn(person)
    person.turn = person.turn % #person.round + 1
    local place = person.round[person.turn]
    person:goTo(place[1] + math.random() * 1.6 - 0.8, place[2] + math.random() * 1.6 - 0.8, function()
        person.rest = 2 + math.random() * 7
    end)
    person.rest = not person.target and 5 or nil
end

-- Turns to somebody, says a few words, and goes on after a while.
local function answer(person, host, words)
    person.rest = 5
    person:greet(host)
    person:light()
    nameplates.say(person, words or person.words[math.random(#person.words)])
end

function module.open(models, parent, host)
    for _, villager in ipairs(people) do
        local home = villager.round[1]
        local person = Person.new(models[villager.model], parent, {
            name = villager.name, x = home[1], z = home[2], yaw = math.random(360), speed = 1.25 + math.random() * 0.4,
        })
        person.words, person.round, person.turn, person.rest = villager.words, villager.round, 1, math.random() * 5
        person.onClick = function()
            local isNear = distance(person, host) < nearby
            if isNear and villager.story then
                person.rest = nil
                host:stop()
                person:greet(host)
                villager.play(models[villager.story], function()
                    answer(person, host, villager.moral)
                    view.lookAt(person)
                end)
                return
            end
            answer(person, host)
            if isNear then
                view.lookAt(person)
            end
        end
        everybody[#everybody + 1] = person
        nameplates.add(person)
    end
end

function module.tick(seconds, host)
    for _, person in ipairs(everybody) do
        person:watch(host)
        if person.rest then
            person.rest = person.rest - seconds
            if person.rest <= 0 then
                walkOn(person)
            end
        end
        -- Whoever comes close for the first time is greeted.
        if not person.hasGreeted and distance(person, host) < 3.2 then
            person.hasGreeted = true
            answer(person, host, person.words[1])
            effects.show("greeting", person:position() + Vector3.new(0, 1.75, 0))
        end
    end
end

function module.lateTick(seconds)
    for _, person in ipairs(everybody) do
        person:show(seconds)
    end
end

-- Somebody near the host answers what was said.
function module.hear(text, host)
    local closest, best = nil, nearby
    for _, person in ipairs(everybody) do
        local away = distance(person, host)
        if away < best then
            closest, best = person, away
        end
    end
    if closest then
        answer(closest, host)
    end
end

return module
