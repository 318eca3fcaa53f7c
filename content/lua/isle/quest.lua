-- The one story of the isle: whoever came ashore last lights the lantern at the pavilion. Then its people have something to show.
local belongings = require "game.belongings"
local dramas = require "isle.dramas"
local effects = require "game.effects"
local hint = require "screens.hint"
local hud = require "screens.hud"
local screen = require "game.screen"
local sounds = require "game.sounds"
local talk = require "screens.talk"
local translate = require "game.translate"
local Vector3 = require "Types.Vector3"

local module = {}

-- What is to be done, one after the other: the deed that ends each, what to tell the player, and what shows him where: a person,
-- a place (x and z) or a button of the interface.
local tasks = {
    { deed = "tang", text = "Talk to Old Tang by the jetty", person = "Old Tang" },
    { deed = "lantern", text = "Buy a paper lantern at the stall", button = "hud/menu/stall" },
    { deed = "plum", text = "For each lantern a tree: plant a plum tree in your garden bed", button = "hud/menu/garden" },
    { deed = "bout", text = "Win a light from Jun: spar until he has no strength left", person = "Jun" },
    { deed = "map", text = "Find the pavilion on the map", button = "hud/menu/map" },
    { deed = "light", text = "Light the lantern at the pavilion", place = { x = -15, z = 14.5 } },
    { deed = "page", text = "Lin has written about the evenings here: hear the best page", person = "Lin" },
    { deed = "count", text = "Four eyes see more: count the lanterns with Shu", person = "Shu" },
    { deed = "bed", text = "Ask Mei what else would grow in your garden bed", person = "Mei" },
    { deed = "pines", text = "Hear from Ayun what the pines say", person = "Ayun" },
}

local steps = {} -- their numbers by their deeds
for i, task in ipairs(tasks) do
    steps[task.deed] = i
end

local people = {} -- by their names
local mark -- the ring on the ground
local host

local near, far = 4.5, 7 -- metres at which the player has come to a place, and beyond which he has left it
local arrivals = {} -- what happens at the places, by the numbers of the steps
local there -- the deed at whose place the player is

-- The number of what is to be done. Damage may have left one that no step has.
local function reached()
    return math.max(1, math.floor(belongings.get("story", 1)))
end

local function task()
    return tasks[reached()]
end

local function step(deed)
    return steps[deed] or error(("the story has no deed %q"):format(deed), 3)
end

-- Whether a deed is what is to be done.
function module.isAt(deed)
    return reached() == step(deed)
end

-- Whether a deed lies behind the player.
function module.isDone(deed)
    return reached() > step(deed)
end

-- Whether the story sends the player to somebody.
function module.leadsTo(somebody)
    local current = task()
    return current ~= nil and current.person ~= nil and people[current.person] == somebody
end

-- Where the player has to go; nil when it doesn't matter.
function module.place()
    local current = task()
    if current and current.person and people[current.person] then
        return people[current.person]:position()
    end
    local place = current and current.place and Vector3.new(current.place.x, 0, current.place.z)
    if place then
        place.y = GameUtil.GetNavMeshHeight(place)
        return place
    end
end

local function show()
    local current = task()
    hud.showTask(current and translate(current.text))
    hint.clear()
    if current and current.button then
        hint.point(screen.part(GUIRoot.GetEUIRootObj(), current.button, "Button").GameObject)
    end
end

-- The player has done something; the story goes on if it was what it waits for.
function module.did(deed)
    if module.isAt(deed) then
        belongings.set("story", reached() + 1)
        sounds.play("ui", "chime", 0.5)
    end
end

-- Does the first step of the task for the player: goes to the person or the place, or clicks on the button.
local function begin()
    local current = task()
    if current.button then
        screen.part(GUIRoot.GetEUIRootObj(), current.button, "Button").OnClick:Invoke()
        return
    end
    screen.closeBoards() -- whoever is in his garden leaves it
    if current.person then
        people[current.person]:OnClick()
    elseif not host.isLying then
        there = nil -- he may have been there all the time
        host:goTo(current.place.x, current.place.z)
    end
end

-- somebody: who may be part of the story.
function module.meet(name, somebody)
    people[name] = somebody
end

-- Calls a function whenever the player comes to the place where a deed is to be done.
function module.whenThere(deed, arrived)
    arrivals[step(deed)] = arrived
end

function module.open(player)
    host, mark = player, effects.keep("goal")
    hud.onTask(begin)
    belongings.watch("story", show)
    screen.whenLanguageChanges(show)
end

-- Notices when the player comes to the place of his task.
local function lookAround(current, place)
    local distance = (host:position() - place):flat():length()
    if distance > far then
        there = nil
    elseif distance < near and there ~= current.deed and not talk.isOn() and not dramas.isOn() then
        there = current.deed
        local arrived = arrivals[reached()]
        if arrived then
            arrived()
        end
    end
end

function module.tick()
    local current, place = task(), module.place()
    if place then
        effects.lay(mark, place)
    end
    if (place ~= nil) ~= mark:IsPlaying() then
        if place then
            mark:Play(-1)
        else
            mark:Stop()
        end
    end
    if place and current.place then
        lookAround(current, place)
    end
end

return module
