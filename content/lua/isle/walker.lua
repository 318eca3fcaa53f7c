-- Somebody who walks on the island: turns smoothly, goes round what stands in the way, and moves legs as fast as it goes.
local Vector3 = require "Types.Vector3"

local Walker = {}
Walker.__index = Walker

-- Metres a second that the movements were made for.
local walkPace, runPace = 1.5, 4.6
local bodyRadius = 0.35
local everybody = {} -- all walkers, as keys
local turnSpeed = 9 -- a second; the larger, the sooner one faces the way one goes

-- template: the model. options: name, x, z, yaw in degrees, speed in metres a second.
function Walker.new(template, parent, options)
    local self = setmetatable({
        name = options.name,
        body = template:Clone(parent.Transform),
        x = options.x, z = options.z,
        yaw = options.yaw or 0,
        speed = options.speed or runPace,
        pace = 0,
        footfall = 0,
        stuck = 0, -- seconds without getting on
    }, Walker)
    self.player = self.body:GetComponent("ClipPlayer")
    everybody[self] = true
    self.movement = "idle"
    self.player:Play("idle")
    self:place()
    return self
end

-- Finds the way to a place, walks there and stops; stays when no way leads there.
function Walker:goTo(x, z, arrived)
    local path = NavNative.FindPath(self:position(), Vector3.new(x, 0, z))
    self.path, self.corner, self.target = path, 2, path[#path]
    self.direction, self.arrived, self.stuck = nil, arrived, 0
end

-- Walks in a direction until told otherwise; none to stand still.
function Walker:steer(x, z)
    if x == 0 and z == 0 then
        self.direction = nil
        return
    end
    self.target = nil
    self.direction = Vector3.new(x, 0, z)
end

function Walker:position()
    return Vector3.new(self.x, self.height, self.z)
end

-- Turns to somebody and waves.
function Walker:greet(other)
    self.yaw = math.deg(math.atan2(other.x - self.x, other.z - self.z))
    self:act("greet", 2.2)
end

-- Shows a movement once while standing.
function Walker:act(movement, seconds)
    self.player:CrossFade(movement, 0.15)
    self.movement = movement
    self.acting = seconds
end

function Walker:tick(seconds)
    local way, distance, wanted = Vector3.new(), math.huge, 0
    if self.target then
        way = (self.path[self.corner] - self:position()):flat()
        distance = way:length()
        local isLast = self.corner == #self.path
        if not isLast and distance < 0.25 then
            self.corner = self.corner + 1
        elseif distance < 0.08 or self.stuck > 0.7 then
            self.target = nil
            if self.arrived then
                self.arrived(self)
            end
        end
        wanted = not self.target and 0 or isLast and math.min(self.speed, 0.6 + distance * 4) or self.speed -- slows down before the end
        way = way:normalized()
    elseif self.direction then
        way, wanted = self.direction, self.speed
    end
    self.pace = self.pace + (wanted - self.pace) * math.min(1, seconds * 10)
    if wanted > 0 then
        self:face(way.x, way.z, seconds)
        self:advance(way * math.min(self.pace * seconds, distance), seconds)
    end
    self:animate(seconds, wanted > 0)
    self:place()
end

function Walker:face(dx, dz, seconds)
    local turn = (math.deg(math.atan2(dx, dz)) - self.yaw + 540) % 360 - 180
    self.yaw = self.yaw + turn * math.min(1, seconds * turnSpeed)
end

-- People don't walk through each other.
local function giveWay(self, place)
    for other in pairs(everybody) do
        local apart = (place - other:position()):flat()
        local distance = apart:length()
        if other ~= self and distance < 2 * bodyRadius and distance > 0.01 then
            place = place + apart * (2 * bodyRadius / distance - 1)
        end
    end
    return place
end

-- Takes a step, along the border when one is in the way.
function Walker:advance(step, seconds)
    local here = self:position()
    local goal = giveWay(self, here + step)
    local place, border = NavNative.RayNormalTest(here, goal)
    local rest = (goal - place):flat()
    local into = rest.x * border.x + rest.z * border.z
    if into < 0 then
        place = NavNative.RayTest(place, place + rest - border * into)
    end
    self.stuck = (place - here):flat():length() < step:length() * 0.35 and self.stuck + seconds or 0
    self.x, self.z = place.x, place.z
end

function Walker:animate(seconds, isMoving)
    if isMoving or not self.acting then
        self.acting = nil
        local movement = self.pace < 0.15 and "idle" or self.pace < 2.6 and "walk01" or "run01"
        if movement ~= self.movement then
            self.player:CrossFade(movement, 0.18)
            self.movement = movement
        end
        if movement ~= "idle" then
            local made = movement == "walk01" and walkPace or runPace
            self.player:GetState(movement).Speed = math.max(0.6, self.pace / made)
        end
    else
        self.acting = self.acting - seconds
        if self.acting <= 0 then
            self.acting = nil
        end
    end
    if self.onStep and self.pace > 0.5 then
        self.footfall = self.footfall + self.pace * seconds
        local stride = self.pace < 2.6 and 0.63 or 1.29
        if self.footfall > stride then
            self.footfall = self.footfall - stride
            self.onStep(self)
        end
    end
end

function Walker:place()
    local height = GameUtil.GetNavMeshHeight(Vector3.new(self.x, 0, self.z))
    self.height = self.height and self.height + (height - self.height) * 0.35 or height -- steps aren't jumps
    self.body.Position = Vector3.new(self.x, self.height, self.z)
    self.body.EulerAngles = Vector3.new(0, self.yaw, 0)
end

function Walker:leave()
    everybody[self] = nil
    self.body:Destroy()
end

return Walker
