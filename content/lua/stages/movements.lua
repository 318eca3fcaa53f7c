-- The stage for components that move things: lets each do its work again and again.
local effects = require "game.effects"
local gallery = require "stages.gallery"
local Vector3 = require "Types.Vector3"

local find, every = gallery.open "movements", gallery.every

-- Puts a copy of what an exhibit shows beside it.
local function copy(model)
    local made = model:Clone(model.Parent.Transform)
    made:SetActive(true)
    return made
end

local gull, isRight = find("LinearMotor"):FindChild("gull"), false
local function fly()
    isRight = not isRight
    local goal = gull.Parent.Position + Vector3.new(isRight and 1.6 or -1.6, isRight and 2 or 1, 0)
    gull:GetComponent("LinearMotor"):Fly(goal, goal, 1.6, 5, 0.1, fly)
end
fly()

local glider, isLeft = find "TransformLerp", false
every(2.5, function()
    isLeft = not isLeft
    glider:GetComponent("TransformLerp"):SetEnd(glider:FindChild(isLeft and "right" or "left").Transform)
end)

local throw, thrown = find("DropAnmation"):FindChild "throw", nil
every(5, function()
    if thrown then
        thrown:Destroy()
    end
    thrown = copy(throw)
end)

local caster = find "DropRewardCaster"
every(5, function()
    local loot = {}
    for i = 1, 4 do
        loot[i] = copy(caster:FindChild "pearl")
    end
    caster:GetComponent("DropRewardCaster"):Do(loot)
end)

local fallen = find("ObjectPhysicsPosition"):FindChild "shell"
every(2, function()
    fallen.LocalPosition = Vector3.new(0, 2, 0)
    fallen:GetComponent("ClipPlayer"):Play() -- whose clip asks for the ground after a while
end)

local carrier = find "BindToTarget"
every(4, function()
    local weaver, binding = carrier:FindChild "weaver", carrier:AddComponent("BindToTarget")
    weaver:GetComponent("ActionComponent"):PlayAnimation "@greet"
    binding.target, binding.bindTo, binding.duration = carrier:FindChild("lantern").Transform, weaver:FindChild("hand_l").Transform, 2
end)

local rival = find("HitFly"):FindChild "rival"
every(3, function()
    rival.LocalPosition = Vector3.new()
    rival:GetComponent("HitFly"):Init(0.6, 1.4, 0.8, 0.6)
    rival:GetComponent("ActionComponent"):PlayAnimation "@hit"
    VXTweenBeHurtEffect.Begin(rival, 0.3, 1, 4)
end)

local fencer = find("AnimEvent, PlayerMove"):FindChild "wanderer"
local step = fencer:GetComponent "PlayerMove"
fencer:GetComponent("AnimEvent"):SetMsgTable({
    Event_Common = function(_, moment)
        effects.show(moment, Vector3.new(0, 1, 0.9), fencer.Transform)
        step:Play(0.5, 0.15, 0, true)
    end,
}, {})
every(2, function()
    fencer:GetComponent("ActionComponent"):PlayAnimation "@attack01"
    fencer.LocalPosition = Vector3.new()
end)

local passing = find("DestroyAfterTime"):FindChild "lantern"
every(2.2, function() copy(passing) end)

-- Stands in for the sensors of a phone that somebody rocks in his hands.
GameUtil.AddGlobalTimer(0, false, function()
    local angle, turn = 0.4 * math.sin(Clock.Time * 1.5), 0.6 * math.cos(Clock.Time * 1.5)
    UserInput.Feed(InputEvent.Accelerated(Vector3.new(math.sin(angle), -math.cos(angle), 0), 20))
    UserInput.Feed(InputEvent.Turned(Vector3.new(0, turn, 0), 20))
end)
