-- Stories that play before one's eyes. The client goes through the events of a drama and tells here what each is about.
local screen = require "game.screen"
local sight = require "isle.sight"
local view = require "isle.view"

local module = {}

local panel, line, blink, models
local drama, cast, ended -- of the story that plays
local stop -- ends what plays, for those who have seen enough
local hidden = {} -- what else was on the screen
local begin, finish = {}, {} -- by type of event

local lines = {
    "One night a storm put out every light along the coast.\n<size=26>那一夜，风暴吹灭了岸上所有的灯。</size>",
    "Only here somebody kept a lantern burning until the last boat was home.\n<size=26>只有这里，有人守着一盏灯，直到最后一条船回家。</size>",
}

function begin.CGLuaEventShowText(_, params)
    line.Content = lines[params.resourceID]
    screen.fade(line.GameObject, 0, 1, 0.6)
end

function finish.CGLuaEventShowText()
    line.Content = ""
end

function begin.CGLuaEventCreatePlayer(event, params)
    local actor, place = models[params.resourceID]:Clone(), params.initPos.Position
    place.y = GameUtil.GetNavMeshHeight(place)
    actor.Position, actor.Rotation = place, params.initPos.Rotation
    cast[params.id], params.actor = actor, actor
    event:Finish()
end

function finish.CGLuaEventCreatePlayer(params)
    params.actor:Destroy()
end

function begin.CGLuaEventPlayAni(event, params)
    local actions, movement = cast[params.id]:GetComponent("ActionComponent"), "@" .. params.animation
    actions:PlayAnimationWithBlend(movement, 0.2, 0, function() actions:PlayAnimation("@idle") end, 0)
    event:SetEndTime(actions:GetAnimationTimeLength(movement))
end

function begin.CGLuaEventShake(event, params)
    event:Shake(cast[params.id], params.amount, params.time)
end

function begin.CGLuaEventCustomer(event, params)
    sight.pale(params.data == "past" and -85 or 0, params.data == "past" and 0 or 1.5)
    event:Finish()
end

function DramaEvent_Start(params, type, _, event)
    if begin[type] then
        begin[type](event, params)
    end
end

function DramaEvent_Release(params, type)
    if finish[type] then
        finish[type](params)
    end
end

-- The rest of the interface goes meanwhile, and the picture changes in the blink of an eye.
local function clear()
    local all = panel.Parent.Transform
    for i = 0, all.ChildCount - 1 do
        local other = all:GetChild(i).GameObject
        if other.ActiveSelf then
            hidden[#hidden + 1] = other
            other:SetActive(false)
        end
    end
    panel:SetActive(true)
    screen.fade(blink, 1, 0, 0.8)
end

local function restore()
    for i, other in ipairs(hidden) do
        if not other.isnil then -- a hint may have had its time meanwhile
            other:SetActive(true)
        end
        hidden[i] = nil
    end
    panel:SetActive(false)
    stop = nil
end

function Drama_Init(played)
    drama, cast = played, { camera = view.lend() }
    clear()
    stop = function() drama:Stop() end
end

function Drama_Finish()
    drama:ReleaseResource()
    drama.GameObject:Destroy()
    drama = nil
    sight.pale(0, 0)
    view.takeBack()
    restore()
    ended()
end

-- people: the models that stories have parts for.
function module.open(template, people)
    panel, models = screen.open(template), people
    line, blink = screen.part(panel, "earth/line", "Text"), panel:FindChild("blink")
    local function skip()
        if stop then
            stop()
        end
    end
    panel:AddEngineEventListener(panel:GetComponent("Button").OnClick, skip)
    screen.canClose(panel, skip)
end

function module.tell(story, andThen)
    ended = andThen
    story:Clone()
end

-- Plays a cutscene, which brings its own views, captions and sounds.
function module.show(template, andThen)
    local film = template:Clone()
    clear()
    local offer = GameUtil.AddGlobalTimer(GameUtil.GetCGDelaySkipSec(film), true, function()
        if GameUtil.IsCanSkipCG(film) then
            film:FindChild("display/canvas/skip"):SetActive(true)
            stop = function() GameUtil.CutSceneControl(film, 1) end
        end
    end)
    film:GetComponent("Cutscene").Ended:AddListener(function()
        GameUtil.RemoveGlobalTimer(offer)
        film:Destroy()
        restore()
        andThen()
    end)
    GameUtil.PlayCG(film)
end

-- Flies over the island, on a way that ends by itself.
function module.fly(template, andThen)
    local flight = template:Clone()
    clear()
    stop = function() flight:Destroy() end
    local watch
    watch = GameUtil.AddGlobalTimer(0.1, false, function()
        if flight.isnil then
            GameUtil.RemoveGlobalTimer(watch)
            restore()
            andThen()
        end
    end)
end

function module.isOn() return panel.ActiveSelf end

return module
