-- What the player may choose about picture, sound and his traveller. It is kept for the next time.
local extra = require "screens.extra"
local hud = require "screens.hud"
local nameplates = require "screens.nameplates"
local screen = require "game.screen"
local shadows = require "isle.shadows"
local translate = require "game.translate"

local module = { cry = "" } -- what the traveller calls out at a hard blow

local frameRates = { [0] = 30, 60, 0 } -- by their places in the list; 0 for no limit

local panel
local messages = {}

-- What each switch does, and whether it is on at first.
local switches = {
    fullscreen = { set = function(on) Screen.IsFullScreen = on end, isOn = false, page = "picture_page/" },
    shadows = { set = shadows.set, isOn = true, page = "picture_page/" },
    extra = { set = extra.set, isOn = false, page = "picture_page/" },
    names = { set = nameplates.show, isOn = true },
    numbers = { set = GameUtil.EnableHudText, isOn = true },
}

-- What each slider does, and where it stands at first.
local sliders = {
    volume = { move = function(volume) AudioListener.Volume = volume end, value = 1 },
    music = {
        move = function(volume)
            GameUtil.SetVolume("background", volume)
            GameUtil.SetCGVolume(volume, 1)
        end,
        value = 0.32,
    },
}

local function save(name, value)
    Preferences.SetString("settings." .. name, tostring(value))
end

local function saved(name, otherwise)
    return Preferences.GetString("settings." .. name, tostring(otherwise))
end

-- A number from 0 to most. What is damaged counts as never chosen, or it would keep the player out at each start.
local function savedNumber(name, most, otherwise)
    local number = tonumber(saved(name, otherwise))
    return number and number >= 0 and number <= most and number or otherwise
end

function module.isOpen()
    return panel ~= nil and screen.isOpen(panel)
end

function module.toggle()
    local card = panel:FindChild("card"):GetComponent("WKSprite2D")
    local isOpen = screen.toggleBoard(panel, card.Width, card.Height)
    EventSystem.Current.SendsNavigation = isOpen
    EventSystem.Current:Select(isOpen and panel:FindChild("card/picture") or nil)
end

-- The back key closes an open list before it closes the panel.
local function goBack()
    for _, path in ipairs { "picture_page/frames_row/frames", "traveller_page/language_row/language" } do
        local list = panel:FindChild("card/" .. path):GetComponent("WKPopupList")
        if list.IsOpen then
            list:Close()
            return
        end
    end
    module.toggle()
end

-- The controls of other panels bring their own sound.
local function click()
    PlayUISound "yx_anniudianji"
end

function messages:onClick(name)
    if name ~= "veil" and not sliders[name] then
        click()
    end
    if name == "close" then
        module.toggle()
    end
end

function messages:onToggle(name, on)
    if switches[name] then
        save(name, on)
        switches[name].set(on) -- which may turn it off again
    else
        panel:FindChild("card/" .. name .. "_page"):SetActive(on)
    end
end

-- One hears how loud it is now.
function messages:onPress(name, isPressed)
    if sliders[name] and not isPressed then
        click()
    end
end

function messages:onScroll(name, volume)
    sliders[name].move(volume)
    save(name, volume)
    if UserInput.TouchCount == 0 then -- an arrow key has moved it
        click()
    end
end

local function offerFrameRates(index)
    local frames = panel:FindChild("card/picture_page/frames_row/frames"):GetComponent("WKPopupList")
    frames.Items = { "30", "60", translate "As many as possible" }
    frames.Index = index
end

-- Everything that is on the screen says the same in another language.
local function speak(language)
    local rate = panel:FindChild("card/picture_page/frames_row/frames"):GetComponent("WKPopupList").Index
    screen.speak(language)
    offerFrameRates(rate)
end

function messages:onSelect(name, _, index)
    click()
    if name == "language" then
        speak(Translation.Languages[index + 1])
    else
        Screen.TargetFrameRate = frameRates[index]
        save("frames", index)
    end
end

function messages:onTextChange(_, text)
    module.cry = text
    save("cry", text)
end

-- What counts from the first sound on, long before there is a panel. The program itself opens the window as it was last.
function module.applyFirst()
    for name, slider in pairs(sliders) do
        slider.move(savedNumber(name, 1, slider.value))
    end
    shadows.choose(saved("shadows", switches.shadows.isOn) == "true")
end

-- Puts a control of a page on the value that it had last.
local function restore(path, class, member, value)
    screen.part(panel, "card/" .. path, class)[member] = value
end

function module.open(template)
    panel = template:Clone(GUIRoot.GetUIRootObj().Transform)
    for _, label in ipairs(panel:GetComponentsInChildren("WKLabel", true)) do
        label.Font = Font.Default
    end
    Translation.Apply(panel)
    extra.open(panel:FindChild("card/picture_page/extra_row"))
    for name, switch in pairs(switches) do
        local on = saved(name, switch.isOn) == "true"
        restore((switch.page or "traveller_page/") .. name .. "_row/" .. name, "WKToggle", "Value", on)
        switch.set(on)
    end
    for name, slider in pairs(sliders) do
        local value = savedNumber(name, 1, slider.value)
        restore("sound_page/" .. name .. "_row/" .. name, "WKSlider", "Value", value)
        slider.move(value)
    end
    local frames = math.floor(savedNumber("frames", 2, 2))
    Screen.TargetFrameRate, module.cry = frameRates[frames], saved("cry", "")
    offerFrameRates(frames)
    for i, language in ipairs(Translation.Languages) do
        if language == Translation.Language then
            restore("traveller_page/language_row/language", "WKPopupList", "Index", i - 1)
        end
    end
    restore("traveller_page/cry_row/cry", "WKInput", "Value", module.cry)
    restore("picture", "WKToggle", "Value", true)
    panel:FindChild("card/picture_page"):SetActive(true)
    local handler = panel:AddComponent("GUIMsgHandler")
    handler:SetMsgTable(messages, messages)
    handler:Touch(panel)
    screen.canClose(panel, goBack)
    hud.offer("settings", translate "Settings   ·   O", module.toggle)
end

return module
