-- A talk: who speaks, what he says, and answers to choose from. Nothing else is on the screen meanwhile.
local assets = require "game.assets"
local screen = require "game.screen"
local translate = require "game.translate"
local Vector3 = require "Types.Vector3"

local module = {}

local speed = 55 -- letters a second
local widest = 1290 -- units that the box and its borders take

local panel, answers
local goOn -- resumes the talk with what was chosen; nil while nobody talks
local leave -- ends the talk
local whole, letters, shown -- the line, its letters, and how many are seen
local choices = {} -- the buttons of the answers
local portraits = {} -- by model; false while there is none
local speaker -- the model of who speaks

local function part(path, component)
    return screen.part(panel, "box/" .. path, component)
end

local function clearAnswers()
    for _, button in ipairs(choices) do
        button:Destroy()
    end
    choices = {}
end

local function choose(answer)
    if goOn then
        clearAnswers()
        goOn(answer)
    end
end

local function reveal(count)
    shown = math.min(count, #letters)
    part("words/line", "Text").Content = table.concat(letters, "", 1, math.floor(shown))
    if shown == #letters then
        part("words/more", "Text").GameObject:SetActive(#choices == 0)
        answers.GameObject:SetActive(#choices > 0)
    end
end

-- The rest of the line at once; then the next one.
function module.continue()
    if not goOn then
        return
    elseif shown < #letters then
        reveal(#letters)
    elseif #choices == 0 then
        choose()
    end
end

-- The back key reads on, and leaves a question without an answer.
local function goBack()
    if shown == #letters and #choices > 0 then
        leave()
    else
        module.continue()
    end
end

-- Shows who speaks, and nobody until his picture is there. It may come when somebody else speaks already.
local function showPortrait(model)
    speaker = model
    local picture = part("frame/picture", "RawImage")
    local function show()
        local portrait = portraits[speaker]
        picture.Enabled, picture.Texture = portrait ~= false, portrait or picture.Texture
    end
    if portraits[model] == nil then
        portraits[model] = false
        assets.load({ picture = "models/people/" .. model .. ".png.qvrext" }, function(loaded)
            portraits[model] = loaded.picture
            show()
        end)
    end
    show()
end

-- Shows a line and waits until it has been read, or answered.
local function speak(person, text, offered)
    showPortrait(person.model)
    person:talk(#text / speed + 0.3)
    part("words/name", "Text").Content = person.isHost and person.name or translate(person.name)
    whole, letters = text, {}
    for letter in text:gmatch("[%z\1-\127\194-\244][\128-\191]*") do
        letters[#letters + 1] = letter
    end
    clearAnswers()
    for i, answer in ipairs(offered) do
        local button = answers:GetChild(0).GameObject:Clone(answers)
        button.Name = "answer" .. i
        local key = DeviceInfo.IsMobile and "" or "   ·   " .. i
        screen.part(button, "text", "Text").Content = translate(answer) .. key
        button:AddEngineEventListener(button:GetComponent("Button").OnClick, function() choose(i) end)
        button:SetActive(true)
        choices[i] = button
    end
    part("words/more", "Text").GameObject:SetActive(false)
    answers.GameObject:SetActive(false)
    reveal(1)
    return coroutine.yield()
end

function module.open(template)
    panel = screen.open(template)
    answers = panel:FindChild("box/answers").Transform
    panel:AddEngineEventListener(panel:GetComponent("Button").OnClick, module.continue)
    screen.canClose(panel, goBack)
end

function module.isOn() return goOn ~= nil end

-- Lets two people talk: the function gets say(text) and ask(text, answers…), which answers with the number of the chosen one;
-- both may begin with the other person. Afterwards the last function is called, also when the player has left in between.
function module.with(person, host, talk, ended)
    local function say(text, ...)
        speak(person, translate(text, ...), {})
    end
    local function ask(text, ...)
        return speak(person, translate(text), { ... })
    end
    local steps = coroutine.create(talk)
    local restore = screen.showAlone(panel)
    local rect = panel.Parent:GetComponent("RectTransform").Rect
    panel:FindChild("box").LocalScale = Vector3.new(1, 1, 1) * math.min(1, rect.width / widest)
    screen.fade(panel, 0, 1, 0.25)
    function leave()
        clearAnswers()
        goOn = nil
        restore()
        screen.shield()
        ended()
    end
    function goOn(...)
        local succeeded, problem = coroutine.resume(steps, ...)
        if coroutine.status(steps) == "dead" then
            leave()
            if not succeeded then
                error(debug.traceback(steps, problem))
            end
        end
    end
    goOn(say, ask)
end

function module.tick(seconds)
    if not goOn then
        return
    end
    if shown < #letters then
        reveal(shown + seconds * speed)
    end
    if UserInput.NamedButtonWentDown("Submit") or UserInput.WentDown(KeyCode.Space) then
        module.continue()
    end
    for i = 1, answers.GameObject.ActiveSelf and #choices or 0 do
        if UserInput.WentDown(KeyCode["Digit" .. i]) then
            choose(i)
            return
        end
    end
end

return module
