-- How a traveller looks: his name decides, so that everybody sees him as he sees himself.
local models = { "wanderer", "sailor", "dancer" }
local module = { models = models }

local colours = 4 -- that each kind of clothes can be dyed in

local function number(name)
    local sum, title = 0, PlayerName.TitleOf(name)
    for i = 1, #title do
        sum = sum + title:byte(i)
    end
    return sum
end

function module.model(name)
    return models[number(name) % #models + 1]
end

function module.dye(body, name)
    local dye = body:AddComponent("MaterialColorSetter")
    dye:LoadConfig()
    dye:ChangeColor((math.floor(number(name) / #models) + 1) % colours)
end

return module
