-- Somebody who walks on the island: turns smoothly, goes round what stands in the way, and moves legs as fast as it goes.
local ground = require "isle.ground"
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

-- Walks to a place and stops there.
function Walker:goTo(x, z, arrived)
    self.target, self.direction, self.arrived = { x = x, z = z }, nil, arrived
    self.stuck = 0
end

-- Walks in a direction until told otherwise; none to stand still.
function Walker:steer(x, z)
    if x == 0 and z == 0 then
        self.direction = nil
        return
    end
    self.target = nil
    self.direction = { x = x, z = z }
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
    local dx, dz, wanted = 0, 0, 0
    if self.target then
        dx, dz = self.target.x - self.x, self.target.z - self.z
        local distance = math.sqrt(dx * dx + dz * dz)
        if distance < 0.08 or self.stuck > 0.7 then
            self.target = nil
            if self.arrived then
                self.arrived(self)
            end
        else
            dx, dz = dx / distance, dz / distance
            wanted = math.min(self.speed, 0.6 + distance * 4) -- slows down before the end
        end
    elseif self.direction then
        dx, dz, wanted = self.direction.x, self.direction.z, self.speed
    end
    self.pace = self.pace + (wanted - self.pace) * math.min(1, seconds * 10)
    if wanted > 0 then
        self:face(dx, dz, seconds)
        self:advance(dx, dz, seconds)
    end
    self:animate(seconds, wanted > 0)
    self:place()
end

function Walker:face(dx, dz, seconds)
    local turn = (math.deg(math.atan2(dx, dz)) - self.yaw + 540) % 360 - 180
    self.yaw = self.yaw + turn * math.min(1, seconds * turnSpeed)
end

-- People don't walk through each other.
local function giveWay(self, x, z)
    for other in pairs(everybody) do
        local away, along = x - other.x, z - other.z
        local distance = math.sqrt(away * away + along * along)
        if other ~= self and distance < 2 * bodyRadius and distance > 0.01 then
            local factor = 2 * bodyRadius / distance
            x, z = other.x + away * factor, other.z + along * factor
        end
    end
    return x, z
end

function Walker:advance(dx, dz, seconds)
    local step = self.pace * seconds
    local x, z = ground.pushOut(self.x + dx * step, self.z + dz * step, bodyRadius)
    x, z = giveWay(self, x, z)
    if ground.isDry(x, z) then
        local moved = math.sqrt((x - self.x) ^ 2 + (z - self.z) ^ 2)
        self.stuck = moved < step * 0.35 and self.stuck + seconds or 0
        self.x, self.z = x, z
    else
        self.stuck = self.stuck + seconds
    end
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
    local height = ground.height(self.x, self.z)
    self.height = self.height and self.height + (height - self.height) * 0.35 or height -- steps aren't jumps
    self.body.Position = Vector3.new(self.x, self.height, self.z)
    self.body.EulerAngles = Vector3.new(0, self.yaw, 0)
end

function Walker:leave()
    everybody[self] = nil
    self.body:Destroy()
end

return Walker
