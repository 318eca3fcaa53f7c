-- What the people of the isle have to say.
local belongings = require "game.belongings"
local bout = require "isle.bout"
local dramas = require "isle.dramas"
local feast = require "isle.feast"
local followCamera = require "isle.follow_camera"
local garden = require "isle.garden"
local quest = require "isle.quest"
local talk = require "screens.talk"
local weather = require "isle.weather"

local module = {}

-- By the names of people. Each function gets say(text) and ask(text, answers…), which answers with the number of the chosen one.
-- It may return what happens after the talk: a function, or the name of a drama and what is said after that.
local talks = {}
local dramaKinds = { legend = dramas.tell, bay = dramas.show, lanterns = dramas.fly, feast = function(_, andThen) feast.tell(andThen) end }
local templates -- of the dramas, by their names

function talks.Mei(say, ask)
    say "The blossoms opened this morning. Nine days, then they are in everybody's tea."
    local offer = belongings.get("garden", "") == "" and "The bed on the square is yours, if you like. Shall we plant something?"
        or "Your bed is coming along. Shall we see what else would grow there?"
    if ask(offer, "Show me the bed.", "Not now.") == 1 then
        quest.did "bed"
        return garden.toggle
    end
    say "It won't run away. Mind the snails."
end

talks["Old Tang"] = function(say, ask)
    if quest.isAt "tang" then
        say "Just off the ferry? Then it's you. The last one ashore lights the lantern at the pavilion tonight."
        if ask("That's how it has been since the first lantern.", "The first lantern?", "What do I have to do?") == 1 then
            return "legend", function(sayOn)
                sayOn "So it has never been dark here since. And tonight it is your turn."
                sayOn "Start with paper: buy a lantern at the stall. I'll tell the others that you are coming."
                quest.did "tang"
            end
        end
        say "Start with paper: buy a lantern at the stall. I'll tell the others that you are coming."
        quest.did "tang"
        return
    end
    if ask("The nets are mended. Would you like to hear of the first lantern?", "Tell me.", "Another time.") == 1 then
        return "legend", function(sayOn) sayOn "And that is why nobody here goes to bed in the dark." end
    end
end

function talks.Lin(say, ask)
    say "I'm writing the history of the isle. So far it has rained a lot in it."
    if ask("The best page is about the evenings. Shall I read it to you?", "Please do.", "I have to go on.") == 1 then
        return "bay", function(sayOn)
            sayOn "One evening it was forty-one. I wrote it down."
            quest.did "page"
        end
    end
end

function talks.Ayun(say)
    if quest.isAt "pines" then
        feast.repeatNight() -- which stays dry; so she knows by now
    end
    local minutes = math.ceil(weather.untilRain() / 60)
    say "Listen to the pines. They know before the clouds do."
    if minutes == 0 then
        say "They said it would rain. I said nothing."
    else
        say("In a minute we'll all be wet.|Rain, in %d minutes. You can count on it.", minutes)
    end
    if quest.isAt "pines" then
        return "feast", function(sayOn)
            sayOn "Now you know everybody here. Stay as long as you like."
            quest.did "pines"
        end
    end
end

function talks.Shu(say, ask)
    say "Forty-one lanterns going down, forty-two coming back."
    if ask("Four eyes see more. Will you count them with me?", "Gladly.", "I'd only make it forty-three.") == 1 then
        return "lanterns", function(sayOn)
            sayOn "Forty-two. You see? It was forty-one on the way down."
            quest.did "count"
        end
    end
end

function talks.Jun(_, ask)
    local answer = ask("Polite people may hit me. Shall we?", "Let's practise.", "Show me the forms.", "Not now.")
    if answer == 1 then
        return function() bout.challenge "strike" end
    elseif answer == 2 then
        return bout.showForms
    end
end

local function play(person, host, conversation, ended)
    local after, lastWords
    followCamera.lookAt(person, 600)
    talk.with(person, host, function(...) after, lastWords = conversation(...) end, function()
        followCamera.lookOn()
        if dramaKinds[after] then
            dramaKinds[after](templates[after], function()
                play(person, host, lastWords, ended)
                followCamera.cutToTalk()
            end)
            return
        end
        ended()
        if after then
            after()
        end
    end)
end

function module.open(loaded)
    templates = loaded
end

-- Somebody talks with the player, as his name says; the function is called when all has been said and seen.
function module.begin(name, person, host, ended)
    if talk.isOn() or dramas.isOn() then
        ended()
    else
        play(person, host, talks[name], ended)
    end
end

return module
