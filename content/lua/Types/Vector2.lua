-- Points and sizes on the screen, as the client hands them over.
local Vector2 = {}
Vector2.__index = Vector2

function Vector2.new(x, y)
    return setmetatable({ x = x or 0, y = y or 0 }, Vector2)
end

function Vector2.__add(a, b) return Vector2.new(a.x + b.x, a.y + b.y) end
function Vector2.__sub(a, b) return Vector2.new(a.x - b.x, a.y - b.y) end
function Vector2.__mul(a, factor) return Vector2.new(a.x * factor, a.y * factor) end
function Vector2.__eq(a, b) return a.x == b.x and a.y == b.y end
function Vector2.__tostring(a) return string.format("(%.2f, %.2f)", a.x, a.y) end

_Vector2Ctor_ = Vector2.new
return Vector2
