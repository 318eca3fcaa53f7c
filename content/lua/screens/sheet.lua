-- Who one is: the traveller's own figure, which turns under the finger.
local hud = require "screens.hud"
local looks = require "isle.looks"
local screen = require "game.screen"
local translate = require "game.translate"

local module = {}

local board, view, model, name, figure

-- Puts the figure in its place.
function module.prepare()
    if not figure then
        figure = model:Clone()
        looks.dye(figure, name)
        view.model = figure.Transform
    end
end

function module.toggle()
    if not screen.toggleBoard(board) then
        return
    end
    module.prepare()
    figure:GetComponent("ActionComponent"):PlayAnimation("@idle")
    view:RotateYToTarget(90, 0) -- face to face
end

-- On phones one can pin a photo to the sheet: a press takes a new one.
local function offerPhoto(frame)
    frame:SetActive(DeviceInfo.IsMobile)
    screen.onClick(board, "photo", function()
        local photos = GameObject.Find("EntryPoint"):GetComponent("UploadPhoto")
        photos:SetUploadAttr("", "", 0, "", 0, function(texture)
            screen.part(frame, "picture", "RawImage").Texture = texture
            frame:FindChild("picture"):SetActive(true)
        end)
        photos:OpenAndroidCamera()
    end)
end

function module.open(template, person, who)
    EUIModel2.renderTextureSwitch = -1 -- figures are parts of their panels, and fade with them
    GameUtil.SetEUIModel2AntiAliasing(4)
    local panel = screen.open(template)
    board, model, name = panel:FindChild("board"), person, who
    view = screen.part(board, "figure", "EUIModel2")
    screen.part(board, "name", "Text").Content = name
    hud.offer("sheet", translate "Yourself   ·   C", module.toggle)
    screen.onClick(panel, "board/close", module.toggle)
    screen.canClose(board, module.toggle)
    offerPhoto(board:FindChild("photo"))
end

return module
