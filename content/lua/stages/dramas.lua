-- The stage on which one drama plays each kind of event, again and again.
local effects = require "game.effects"
local sounds = require "game.sounds"
local Vector3 = require "Types.Vector3"

local pause = 2 -- seconds from the end to the next begin
local effectNames = { "blessing", "strike" }

local stage, panel = GameObject.Find("dramas"), GUIRoot.GetEUIRootObj():FindChild("panel")
local story, models, others, isle = stage:FindChild("drama"), stage:FindChild("models"), stage:FindChild("others"), GameObject.Find("Isle")
local caption, line = panel:FindChild("hint"):GetComponent("Text"), panel:FindChild("line"):GetComponent("Text")
local curtain = stage:FindChild("curtain"):Clone(GUIRoot.GetUIRootObj().Transform)
local star = curtain:FindChild("star")
local view = GameObject.Find("Main Camera")
local viewPlace, viewRotation = view.Position, view.Rotation

local cast -- who plays, by id
local begin, update, finish = {}, {}, {} -- by type of event

local function onGround(place)
    return Vector3.new(place.x, GameUtil.GetNavMeshHeight(place), place.z)
end

local function bringOn(model, params)
    local actor = models:FindChild(model):Clone()
    actor:SetActive(not params.hide)
    actor.Position, actor.Rotation = onGround(params.initPos.Position), params.initPos.Rotation
    actor.LocalScale = Vector3.new(params.scale, params.scale, params.scale)
    cast[params.id], params.actor = actor, actor
    return actor
end

local function takeOff(params)
    params.actor:Destroy()
end

-- Begins an event that has nothing to wait for.
local function atOnce(act)
    return function(event, params)
        act(params)
        event:Finish()
    end
end

begin.CGLuaEventWaitLoading = atOnce(function() end) -- a stage opens when all of it is there
begin.CGLuaEventCreateHostPlayer = atOnce(function(params) bringOn("host", params) end)
begin.CGLuaEventCreatePlayer = atOnce(function(params) bringOn(tostring(params.resourceID), params) end)
finish.CGLuaEventCreateHostPlayer, finish.CGLuaEventCreatePlayer = takeOff, takeOff

function begin.CGLuaEventShowText()
    line.Content = "“Who lights the lantern tonight?”"
end

function finish.CGLuaEventShowText()
    line.Content = ""
end

function begin.CGLuaEventPlayAni(event, params)
    local actions, movement = cast[params.id]:GetComponent("ActionComponent"), "@" .. params.animation
    actions:PlayAnimationWithBlend(movement, 0.2, 0, function() actions:PlayAnimation("@idle") end, 0)
    event:SetEndTime(actions:GetAnimationTimeLength(movement))
end

function begin.CGLuaEventMove(event, params)
    event.mDriver = cast[params.id].Transform
    local actions = cast[params.id]:GetComponent("ActionComponent")
    if actions then
        actions:PlayAnimation("@walk01")
    end
end

function begin.CGLuaEventTrapTrigger(event)
    event.GameObject.Position = onGround(event.GameObject.Position)
    event.GameObject:FindChild("mark"):SetActive(true)
end

function update.CGLuaEventTrapTrigger(event, params)
    local visitor = cast[params.id]
    if (visitor.Position - event.GameObject.Position):flat():length() < params.radius then
        visitor:GetComponent("ActionComponent"):PlayAnimation("@idle")
        event:Finish()
    end
end

function begin.CGLuaEventPlayFx(_, params)
    effects.show(effectNames[params.resourceID], cast[params.id].Position)
end

begin.CGLuaEventSound = atOnce(function(params) sounds.play("environment", params.sound, 0.8) end)

begin.CGLuaAttachWeapon = atOnce(function(params)
    local hand = cast[params.hostid]:FindChild(params.hand == 0 and "weaponbone_r" or "hand_l")
    params.actor = models:FindChild(params.resourceID):Clone(hand.Transform)
    params.actor:SetActive(true)
end)

begin.CGLuaEventHostPlayerChangeWeapon = atOnce(function(params)
    cast[params.hostid]:FindChild("sword"):SetActive(params.inHand)
end)

begin.CGLuaEventAttachObj = atOnce(function(params)
    if params.attach then
        local thing = models:FindChild(params.attachmentid):Clone(cast[params.hostid]:FindChild(params.bonename).Transform)
        thing:SetActive(true)
        thing.LocalPosition, thing.LocalEulerAngles = params.offset, params.rotation
        cast[params.attachmentid] = thing
    else
        cast[params.attachmentid]:Destroy()
    end
end)

function begin.CGLuaEventScale(event, params)
    event:Scale(cast[params.id], params.scale, params.time)
end

function begin.CGLuaEventShake(event, params)
    event:Shake(cast[params.id], params.amount, params.time)
end

function begin.CGLuaEventScreenTint(event, params)
    local sprite = curtain:FindChild("tint"):GetComponent("WKSprite2D")
    sprite.Color = params.color
    event:SetUISprite(sprite)
end

function begin.CGLuaEventUITween(event)
    star:SetActive(true)
    event:SetTweenTransform(star.Transform)
end

function finish.CGLuaEventUITween()
    star:SetActive(false)
end

begin.CGLuaEventHideObj = atOnce(function(params) cast[params.id]:SetActive(not params.hide) end)
begin.CGLuaEventControlInGameObj = atOnce(function(params) others:SetActive(params.action == 1) end)
begin.CGLuaEventHideScene = atOnce(function(params) isle:SetActive(not params.hide) end)

begin.CGLuaEventRideOn = atOnce(function(params)
    local mount, rider = bringOn(tostring(params.resourceID), params), cast[params.driverid]
    rider.Transform:SetParent(mount:FindChild("saddle").Transform, false)
    rider.LocalPosition, rider.LocalEulerAngles = Vector3.new(), Vector3.new()
end)

finish.CGLuaEventRideOn = takeOff

begin.CGLuaEventRideDown = atOnce(function(params)
    local rider = cast[params.id]
    rider.Transform:SetParent(nil, true)
    rider.Position = onGround(rider.Position + Vector3.new(1.6, 0, 1.1)) -- before the mount
end)

begin.CGLuaEventCameraAttach = atOnce(function(params) view.Transform:SetParent(cast[params.id].Transform, true) end)

function finish.CGLuaEventCameraAttach()
    view.Transform:SetParent(nil, true)
end

function begin.CGLuaEventPlayOther(event, params)
    params.actor = stage:FindChild(params.event):Clone()
    params.actor:SetActive(true)
    event:SetEvent(params.actor)
end

finish.CGLuaEventPlayOther = takeOff

begin.CGLuaEventCustomer = atOnce(function(params) line.Content = params.data end)

function DramaEvent_Start(params, type, _, event)
    caption.Content = type .. "   ·   " .. event.GameObject.Name
    if begin[type] then
        begin[type](event, params)
    end
end

function DramaEvent_Update(params, type, _, event)
    update[type](event, params)
end

function DramaEvent_Release(params, type)
    if finish[type] then
        finish[type](params)
    end
end

function Drama_Init()
    cast = { camera = view }
end

local function play()
    story:Clone():SetActive(true)
end

function Drama_Finish(_, drama)
    drama:ReleaseResource()
    drama.GameObject:Destroy()
    view.Position, view.Rotation = viewPlace, viewRotation
    caption.Content, line.Content = "", ""
    GameUtil.AddGlobalTimer(pause, true, play)
end

curtain:SetActive(true)
play()
