-- Expressions that dialogues and strokes know by name. Each has a file of its own.
local faces = {}

function MakeFace(model, name)
    local face = faces[name] or dofile("data/configlua/face_config/" .. name .. ".lua")
    faces[name] = face
    local eyes = PlayerMaterialAnimation.AddMatAnimation(model, "PlayerWink")
    if eyes and face.controlEyes then
        eyes:SetMatIndex(face.eyes, true)
    end
    local mouth = PlayerMaterialAnimation.AddMatAnimation(model, "PlayerSpeak")
    if mouth and face.controlMouth then
        mouth:SetMatIndex(face.mouth, true)
    end
end
