-- How one sees the island: over the traveller's shoulder, nearer to whom one talks with, and with a jolt at a hard blow.
local Vector3 = require "Types.Vector3"

local module = {}

local aside = 38 -- degrees from which one sees past the traveller
local apart, height = 5.5, 0.65 -- metres from which one sees two who talk, and above their feet: both stand above what is said then
local usual -- the distance that the player has chosen
local faces = 65 -- degrees up to which one sees the face of whom one talks with
local steepest = 40 -- degrees by which a hill lifts the view at most
local clearance = 1.2 -- metres that it keeps from the ground
local foresight = 0.7 -- seconds of his way for which it makes room beforehand
local ground = 2 ^ GameLayers.Terrain
local rise = 0 -- degrees by which it is higher now than the player wants it
local main, follow, push, calm, traveller
local meeting -- between the two
local partner -- whom he talks with; nil for nobody
local everything -- the layers that one sees
local lookout -- the area at the end of the jetty that has a view of its own
local leeway = 4 -- metres from its middle where one has left it
local wish -- the yaw, pitch and distance that the player wanted when he came there; nil elsewhere

local turnSpeed -- the usual one
local turning -- the timer of a turn that begins gently

-- A turn that is asked for at once would begin with a jerk.
local function turnGently()
    if turning then
        return
    end
    local start = Clock.Time
    follow.rotateSpeed = 0
    turning = GameUtil.AddGlobalTimer(0, false, function()
        local elapsed = Clock.Time - start
        follow.rotateSpeed = math.min(turnSpeed, 12 * elapsed)
        if elapsed > 1 then
            GameUtil.RemoveGlobalTimer(turning)
            follow.rotateSpeed, turning = turnSpeed, nil
        end
    end)
end

-- One arrives from the sea: the view comes down slowly, then follows as usual.
function module.arrive()
    local distance, pitch, zoomSpeed = follow.defaultFollowDistance, follow.targetPitch, follow.zoomSpeed
    follow.defaultFollowDistance, follow.targetPitch = 15, 26
    follow:ForcePosition()
    main:ForcePosition()
    follow.defaultFollowDistance, follow.targetPitch = distance, pitch
    follow.zoomSpeed, follow.rotateSpeed = 1.3, 1.3
    GameUtil.AddGlobalTimer(3, true, function()
        follow.zoomSpeed, follow.rotateSpeed = zoomSpeed, turnSpeed
    end)
end

function module.open(camera, host)
    main, traveller = GameUtil.GetMainCamera(), host
    main.camera = camera
    follow = main.camMain
    follow.target = host.actor.Transform
    follow.targetOffset = Vector3.new(0, 1.45, 0)
    follow.maxFollowDistance = 16
    follow.minFollowistance = 2.4
    follow.defaultFollowDistance = 7.5
    follow.raycastLayer = ground -- what the camera doesn't go into; buildings fade
    follow.minPitch = 3
    follow.targetPitch = 12
    follow.targetYaw = 275
    follow.farClip = 900
    follow.nearClip = 0.3
    follow:ForcePosition()
    main:ForcePosition()
    turnSpeed = follow.rotateSpeed

    lookout = GameObject.Find("Lookout"):GetComponent("BoxCollider")
    meeting = GameObject.GameObject("Meeting").Transform
    local jolts = GameObject.GameObject("Jolts")
    main.cameraShaker, push = jolts:AddComponent("VXCameraShake"), jolts:AddComponent("VXCameraPush")
    main.cameraPush = push
    host.body.Layer = GameLayers.HostPlayer -- places with a view of their own know him by that
    GameUtil.StoreHostPlayer(host.body)
end

-- Where one looks from.
function module.position()
    return main.camera.Transform.Position
end

-- A hard blow: the picture jumps forward a little and comes back.
function module.jolt()
    push:PlayCameraPush(0.03, 0.1, 0.4, 1, 1, 0.35, 0)
end

local function lookOn()
    if calm then
        GameUtil.RemoveGlobalTimer(calm)
        main.camMode, calm, partner = CameraMode.Follow, nil, nil
        follow.defaultFollowDistance = usual
    end
end

-- What nothing may hide: the traveller, and whom he talks with.
function module.subjects()
    local chest = Vector3.new(0, 1.1, 0)
    return { traveller:position() + chest, partner and partner:position() + chest }
end

-- Shows or hides everybody who walks about on the isle.
function module.showPeople(on)
    local camera, people = main.camera, 2 ^ GameLayers.HostPlayer + 2 ^ GameLayers.Player
    if not everything then
        everything = camera.CullingMask
    end
    camera.CullingMask = on and everything or everything - people
end

-- Lets this move the camera, and the places that have a view of their own.
local function drive(on)
    main.enabled, main.camera:GetComponent("CameraBrain").Enabled = on, on
end

-- Gives the camera to somebody else who moves it.
function module.lend()
    drive(false)
    return main.camera.GameObject
end

function module.takeBack()
    drive(true)
    main:ForcePosition()
end

-- Chooses a side from which somebody stands beside the traveller in the picture, not hidden behind him and not in the way:
-- at most some degrees from where the traveller looks.
local function aimBeside(person, most)
    local way = person:position() - traveller:position()
    local angle = (math.deg(math.atan2(way.z, way.x)) - follow.targetYaw) % 360 - 180 -- 0: right behind him
    local wanted = math.max(aside, math.min(most, math.abs(angle)))
    follow.targetYaw = follow.targetYaw + angle - (angle < 0 and -wanted or wanted)
    wish = nil -- it isn't the player who turns
end

-- Turns so that one sees past the traveller's back.
function module.seeBeside(person)
    aimBeside(person, 180 - aside)
    turnGently()
end

-- Looks at somebody who talks with the traveller, for some seconds.
function module.lookAt(person, seconds)
    lookOn()
    usual = follow.defaultFollowDistance
    follow.defaultFollowDistance = apart
    aimBeside(person, faces)
    follow.rotateSpeed = turnSpeed
    follow:ForcePosition() -- the view of whom one talks with takes over its side, and glides there
    meeting.Position = (person.actor.Position + traveller.actor.Position) * 0.5 + Vector3.new(0, height, 0)
    main.aimTargetCam.target = meeting
    main.camMode = CameraMode.AimTarget
    calm, partner = GameUtil.AddGlobalTimer(seconds, true, lookOn), person
end

-- Shows at once whom lookAt glides to: a film ends with a cut.
function module.cutToTalk()
    main.aimTargetCam:OnLateTick(0, Vector3.new())
    main:ForcePosition()
end

module.lookOn = lookOn

-- Whether the ground comes between somebody at a place and an eye at some pitch.
local function isGroundBetween(place, pitch)
    local yaw, elevation = math.rad(follow.targetYaw), math.rad(pitch)
    local direction = Vector3.new(math.cos(yaw) * math.cos(elevation), math.sin(elevation), math.sin(yaw) * math.cos(elevation))
    local way = direction * follow.defaultFollowDistance - Vector3.new(0, clearance, 0)
    return Physics.RayCast(place + follow.targetOffset, way:normalized(), way:length(), ground)
end

-- Where a hill behind the traveller is in the way, or will be soon, one looks from further up.
local function riseWithSlope(seconds)
    local here = traveller.actor.Position
    local ahead = NavNative.RayTest(here, here + traveller.actor.Forward * (traveller.pace * foresight)) -- not off the jetty
    ahead.y = GameUtil.GetNavMeshHeight(ahead)
    local wanted, needed = math.max(follow.minPitch, follow.targetPitch - rise), 0
    local function isHidden(lift)
        return isGroundBetween(here, wanted + lift) or isGroundBetween(ahead, wanted + lift)
    end
    while needed < steepest and isHidden(needed) do
        needed = needed + 1
    end
    for _, part in ipairs { 0.5, 0.25, 0.125 } do -- whole degrees alone would let it nod
        if needed > part and not isHidden(needed - part) then
            needed = needed - part
        end
    end
    rise = math.max(needed, rise + (needed - rise) * math.min(1, 2 * seconds)) -- down again slowly
    follow.targetPitch = wanted + rise
end

-- The view of the lookout can't be turned. Whoever tries that there, or to zoom, gets the usual one back until he comes anew.
local function leaveLookout()
    if not wish then
        follow.enable = true
        follow:ForcePosition() -- nobody sees that; a drag goes on from where the usual view is
        follow.enable = false
        wish = { yaw = follow.targetYaw, pitch = follow.targetPitch, distance = follow.defaultFollowDistance }
    elseif math.abs(follow.targetYaw - wish.yaw) > 8 or math.abs(follow.targetPitch - wish.pitch) > 4
        or math.abs(follow.defaultFollowDistance - wish.distance) > 0.5 then -- an unsteady click isn't enough
        lookout.Enabled = false
    end
end

-- Whoever walks on looks where he goes.
function module.tick(seconds, host)
    if follow.enable then
        wish = nil
        riseWithSlope(seconds)
    else
        leaveLookout()
    end
    if not lookout.Enabled and (host:position() - lookout.GameObject.Position):flat():length() > leeway then
        lookout.Enabled = true
    end
    if host.pace > 1 then
        lookOn()
    end
end

return module
