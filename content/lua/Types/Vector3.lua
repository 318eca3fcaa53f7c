-- Points and directions in the world, as the client hands them over.
local Vector3 = {}
Vector3.__index = Vector3

function Vector3.new(x, y, z)
    return setmetatable({ x = x or 0, y = y or 0, z = z or 0 }, Vector3)
end

function Vector3.__add(a, b) return Vector3.new(a.x + b.x, a.y + b.y, a.z + b.z) end
function Vector3.__sub(a, b) return Vector3.new(a.x - b.x, a.y - b.y, a.z - b.z) end
function Vector3.__mul(a, factor) return Vector3.new(a.x * factor, a.y * factor, a.z * factor) end
function Vector3.__unm(a) return Vector3.new(-a.x, -a.y, -a.z) end
function Vector3.__eq(a, b) return a.x == b.x and a.y == b.y and a.z == b.z end
function Vector3.__tostring(a) return string.format("(%.2f, %.2f, %.2f)", a.x, a.y, a.z) end

function Vector3:length()
    return math.sqrt(self.x * self.x + self.y * self.y + self.z * self.z)
end

-- The same direction on the ground.
function Vector3:flat()
    return Vector3.new(self.x, 0, self.z)
end

-- Length 1, or zero for a zero vector.
function Vector3:normalized()
    local length = self:length()
    return length > 1e-5 and self * (1 / length) or Vector3.new()
end

function Vector3.lerp(a, b, fraction)
    return a + (b - a) * fraction
end

-- Four numbers, such as those of a shader.
function _Vector4Ctor_(x, y, z, w)
    return { x = x or 0, y = y or 0, z = z or 0, w = w or 0 }
end

_Vector3Ctor_ = Vector3.new
return Vector3
