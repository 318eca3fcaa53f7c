-- The cells of long lists. The client has them made and filled through the two functions below.
local module = {}

-- Makes the script's side of a cell, by the name of its pool; a list adds its own function here.
module.makers = {}

function PoolObjectCreateLuaObj(pool, object)
    object:SetLuaObj(module.makers[pool](object.GameObject))
end

function PoolObjectDoFunc(cell, name, ...)
    cell[name](cell, ...)
end

return module
