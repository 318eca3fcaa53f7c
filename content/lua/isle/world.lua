-- The island with everybody on it.
local assets = require "game.assets"
local calls = require "game.calls"
local effects = require "game.effects"
local garden = require "isle.garden"
local hud = require "screens.hud"
local journal = require "screens.journal"
local map = require "screens.map"
local choices = require "screens.settings"
local nameplates = require "screens.nameplates"
local Person = require "isle.person"
local scenery = require "isle.scenery"
local screen = require "game.screen"
local numbers = require "screens.numbers"
local session = require "game.session"
local shade = require "isle.shade"
local shower = require "isle.shower"
local settings = require "game.settings"
local sheet = require "screens.sheet"
local sight = require "isle.sight"
local sparring = require "isle.sparring"
local sounds = require "game.sounds"
local speech = require "game.speech"
local stall = require "screens.stall"
local story = require "isle.story"
local steps = require "game.steps"
local travellers = require "isle.travellers"
local view = require "isle.view"
local villagers = require "isle.villagers"
local traveller = require "isle.host"
local Vector3 = require "Types.Vector3"
local wishes = require "isle.wishes"

local world = {}

local host, petals, goal, boat, isOpen
local lanterns = {}
local time = 0

local files = {
    isle = "maps/isle.template.qvrext",
    morning = "maps/morning.template.qvrext",
    wanderer = "models/people/wanderer.template.qvrext",
    gardener = "models/people/gardener.template.qvrext",
    fisher = "models/people/fisher.template.qvrext",
    scholar = "models/people/scholar.template.qvrext",
    weaver = "models/people/weaver.template.qvrext",
    keeper = "models/people/keeper.template.qvrext",
    rival = "models/people/rival.template.qvrext",
    notice = "arts/fx/notice.template.qvrext",
    shell = "arts/isle/shell.template.qvrext",
    pearl = "arts/isle/pearl.template.qvrext",
    hud = "arts/ui/hud.template.qvrext",
    stick = "arts/ui/stick.template.qvrext",
    nameplate = "arts/ui/nameplate.template.qvrext",
    combatText = "arts/ui/combat_text.template.qvrext",
    journal = "arts/ui/journal.template.qvrext",
    journalRow = "arts/ui/journal_row.template.qvrext",
    stall = "arts/ui/stall.template.qvrext",
    map = "arts/ui/map.template.qvrext",
    sheet = "arts/ui/sheet.template.qvrext",
    hint = "arts/ui/hint.template.qvrext",
    choices = "arts/ui/settings.template.qvrext",
    shade = "arts/isle/shade.template.qvrext",
    shower = "arts/isle/shower.template.qvrext",
    garden = "maps/garden.template.qvrext",
    story = "arts/ui/story.template.qvrext",
    legend = "arts/drama/legend.template.qvrext",
    bay = "arts/drama/bay.template.qvrext",
    lanterns = "arts/drama/lanterns.template.qvrext",
    gardenPanel = "arts/ui/garden.template.qvrext",
}

-- Where one is, with the lowest and the highest x and z.
local home = "灯屿 <size=24>Lantern Isle</size>"
local places = {
    { "栈桥 <size=24>The jetty</size>", 4, -60, 14, -26 },
    { "广场 <size=24>The square</size>", -1, -13, 15, 2 },
    { "亭 <size=24>The pavilion</size>", -25, 9, -11, 21 },
}

for form = 0, 2 do -- the map's data calls them by their paths
    local path = "models/isle/tuft" .. form .. ".template.qvrext"
    files[path] = path
end

-- Some places have something to notice.
local function lookAround()
    local places = GameUtil.GetSceneActionMgr()
    places.hostPlayer = host.body
    places:RegTriggleCallBack4Lua(function(_, place) hud.addLine(nil, place.parmStr) end)
end

local function setAir()
    RenderSettings.Fog = true
    RenderSettings.FogDensity = 0.0062
    RenderSettings.FogColor = Color.Color(0.93, 0.86, 0.74, 1)
    RenderSettings.AmbientLight = Color.Color(0.52, 0.55, 0.62, 1)
end

local function hear(name, text)
    hud.addLine(name, text)
    journal.note(name, speech.plain(text))
    if name == host.name then
        nameplates.say(host, speech.bubble(text))
        villagers.hear(text, host)
    elseif travellers.named(name) then
        nameplates.say(travellers.named(name), speech.bubble(text))
    end
    sounds.play("ui", "message", 0.5)
end

-- Whoever is busy with his garden or looks at the map doesn't fight.
local function challenge(move)
    if not garden.isOpen() and not sight.isResting() then
        sparring.challenge(host, move)
    end
end

-- What somebody does with the things from the stall.
local function use(item, data)
    if data.item_type == 3 then
        wishes.release(lanterns[1], item.Count, host)
    else
        nameplates.say(host, "好吃！")
        effects.show("blessing", nil, host.body.Transform)
    end
end

-- Makes everything in steps, since whatever is seen for the first time takes the graphics card a while.
local function build(loaded)
    local nextFrame = coroutine.yield
    setAir()
    local morning = loaded.morning:Clone()
    petals = morning:FindChild("Petals")
    nextFrame()

    local isle, parts = GameObject.GameObject("Isle"), loaded.isle.Transform
    for i = 0, parts.ChildCount - 1 do
        parts:GetChild(i).GameObject:Clone(isle.Transform)
        nextFrame()
    end
    boat = isle:FindChild("Boat")
    for _, renderer in ipairs(isle:GetComponentsInChildren("MeshRenderer")) do
        if renderer.Name == "Lantern" then
            lanterns[#lanterns + 1] = renderer.GameObject
        end
    end

    screen.open(loaded.stick)
    Person.notice = loaded.notice:GetComponent("MaterialFxV2")
    host = traveller.open(loaded.wanderer, morning, { name = settings.userName, x = 8.6, z = -33, yaw = -12 })
    host.onStep = function()
        sounds.play("environment", "step" .. math.random(0, 2), 0.25)
    end
    for i, place in ipairs(places) do
        GameUtil.AddRegion(host.actor, i, unpack(place, 2))
    end
    function host:OnChangeRegion(region)
        hud.showPlace(places[region] and places[region][1] or home)
    end
    effects.prepare("slash", "strike", "blessing", "greeting", "ember", "project_waring_radar_red_360")
    effects.keep("dust", host.body.Transform):Play(-1)
    goal = effects.keep("goal")
    local eye = morning:FindChild("Main Camera Root") -- the client looks for it at the top of the scene
    eye.Transform:SetParent(nil)
    local camera = eye:FindChild("Main Camera"):GetComponent("Camera")
    speech.open()
    local overhead = hud.open(loaded.hud, session.say, challenge, choices.turn)
    sight.open(camera, GUIRoot.GetEUIRootObj():FindChild("hud/still"), overhead)
    nameplates.open(loaded.nameplate, overhead, camera)
    numbers.open(loaded.combatText, overhead, camera)
    nameplates.add(host, Color.Color(1, 0.94, 0.78, 1))
    nextFrame()
    sheet.open(loaded.sheet, loaded.wanderer, host.name)
    journal.open(loaded.journal, loaded.journalRow)
    stall.open(loaded.stall, use, function(id) hud.insert("[item:" .. id .. "]") end)
    nextFrame()
    map.open(loaded.map, loaded.hint)
    nextFrame()
    shade.open(loaded.shade, host, morning:FindChild("Sun"))
    choices.open(loaded.choices, GUIRoot.FindJoystick())
    nextFrame()
    story.open(loaded.story, { loaded.keeper })
    villagers.open(loaded, morning, host)
    nextFrame()
    sparring.open(loaded, morning, host)
    travellers.open(loaded, morning)
    nextFrame()
    view.open(camera, host)
    lookAround()
    nextFrame()
    scenery.open(isle:FindChild("Plants/Scenery"), loaded)
    shower.open(loaded.shower, host.body, camera.GameObject)
    local interface = GUIRoot.GetEUIRootObj()
    garden.open(loaded.garden, loaded.gardenPanel, camera, {
        overhead, interface:FindChild("hud/help"), interface:FindChild("hud/strike"), interface:FindChild("hud/throw"),
        GUIRoot.FindJoystick().GameObject,
    }, function() host:stop() end)
    for _ = 1, 12 do
        nextFrame() -- each time people are drawn as they look when they flash, fade or dissolve; later that would be a jerk
    end
    garden.fill()
end

-- Loads the island, then calls back and takes over. The second function hears of a failure.
function world.open(opened, failed)
    assets.load(files, steps.of(build, function()
        session.onSay = hear
        session.onLink = function(isOnline, reason)
            hud.addLine(nil, isOnline and "You are with the others again.  已重新连接。" or reason or "The connection is gone.  连接中断，正在重连。")
        end
        calls.show(world)
        opened()
        sounds.play("ui", "chime", 0.6)
        hud.addLine(nil, "Welcome ashore, " .. host.name .. ".  欢迎登岛。")
        isOpen = true
    end, failed), failed)
end

local function readKeys()
    if UserInput.IsTyping or story.isOn() then
        return
    end
    if UserInput.WentDown(KeyCode.O) then
        choices.turn()
    elseif choices.isOpen() then
        return -- the other keys are for the panel
    elseif UserInput.NamedButtonWentDown("Submit") then
        hud.talk()
    elseif UserInput.WentDown(KeyCode.F) then
        challenge("strike")
    elseif UserInput.WentDown(KeyCode.G) then
        challenge("throw")
    elseif UserInput.WentDown(KeyCode.B) then
        stall.turn()
    elseif UserInput.WentDown(KeyCode.M) then
        map.turn()
    elseif UserInput.WentDown(KeyCode.C) then
        sheet.turn()
    elseif UserInput.WentDown(KeyCode.H) then
        garden.turn()
    end
end

-- Small movements of the air: lanterns swing, the boat rocks, petals fall where one is.
local function breathe()
    for i, lantern in ipairs(lanterns) do
        lantern.LocalEulerAngles = Vector3.new(math.sin(time * 1.3 + i) * 5, 0, math.sin(time * 0.9 + i * 2) * 7)
    end
    boat.EulerAngles = Vector3.new(math.sin(time * 0.8) * 2, 12, math.sin(time * 1.1) * 3.5)
    petals.Position = host:position() + Vector3.new(2, 7, 4)
end

function world:tick(seconds)
    time = time + seconds
    readKeys()
    hud.tick()
    traveller.tick(seconds)
    villagers.tick(seconds, host)
    sparring.tick(host)
    view.tick(host)
    scenery.tick(seconds, view.position())
    shower.tick(seconds)
    breathe()
    if goal:IsPlaying() and not host.target then
        goal:Stop()
    end
end

-- The client has moved all actors by now.
function world:lateTick(seconds)
    Person.eye, Person.host = view.position(), host
    host:show(seconds)
    villagers.lateTick(seconds)
    sparring.lateTick(seconds)
    travellers.lateTick(seconds)
    local eye = host:position()
    view.keepFree(Vector3.new(eye.x, eye.y + 1.1, eye.z), not story.isOn())
    nameplates.lateTick(seconds)
    map.tick(eye)
end

function world:onClickGround(point)
    if garden.isOpen() then
        return
    end
    host:goTo(point.x, point.z)
    if host.target then
        goal.Transform.Position = Vector3.new(host.target.x, GameUtil.GetNavMeshHeight(host.target) + 0.06, host.target.z)
        goal:Play(-1)
    end
end

-- For scripts that play the game by themselves.
function world.host() return isOpen and host end
world.say = session.say

return world
