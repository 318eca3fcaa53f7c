-- The stage for stores: sets up one channel after the other and shows what its receiver passes to the scripts.
local exhibits = GUIRoot.GetEUIRootObj():FindChild "panel/view/exhibits"
local template = exhibits:FindChild "card"

local events = { [0] = "login", "logged out", "paid", "real name", "common" } -- EU8SDKCallbackEvent
local requests = { "login", "logged out", "paid" } -- of those who report records
local step = 0.7 -- seconds between two calls

-- Those of these channels report an event and a text.
local channels = {
    [7] = "Brakka", [8] = "Korea", [9] = "Tavren", [10] = "Solvig", [11] = "Eskar", [13] = "Morlane", [14] = "Vistor", [15] = "Morlane2",
    [16] = "Dunmor", [17] = "Tavren2", [6] = "U8",
}
-- And these have an object that gets a record.
local records = { [1] = { "RQ", "RQAndroidCallback" }, [3] = { "Zeph", "ZephCallback" }, [4] = { "Kiro", "KiroCallback" } }

local function newCard(name, note)
    local card = template:Clone(exhibits.Transform)
    card:FindChild("title"):GetComponent("Text").Content = name .. "SDKCallback"
    card:FindChild("note"):GetComponent("Text").Content = note
    card:SetActive(true)
    local text = card:FindChild("heard"):GetComponent "Text"
    return function(line) text.Content = text.Content .. line .. "\n" end
end

local function describe(value)
    if type(value) == "string" then
        return value:match '"userID":"([%w-]+)"' or value:match '"message":"([%w_]+)"' or value
    end
    return value and value.userID or ""
end

local function hearEvents(number, write)
    _G[channels[number] .. "SDKCallback"].InitCallback():RegisterSDKCallback(function(event, value)
        write(("%s   %s"):format(events[event] or event, describe(value)))
    end)
end

local function hearRecords(number, write)
    local name, object = unpack(records[number])
    GameObject.Find(object):GetComponent(name .. "SDKCallback"):RegisterSDKCallback(function(record)
        write(("%s  %s  %d"):format(requests[record.callBackEvent] or record.callBackEvent, record.openId, record.code))
    end)
end

local function show(number)
    if number > 17 then
        return
    end
    if not channels[number] and not records[number] then
        return show(number + 1)
    end
    local write = newCard(channels[number] or records[number][1], "Channel " .. number)
    GameUtil.SetProxySDK(number)
    local hear = channels[number] and hearEvents or hearRecords
    hear(number, write)
    SDKProxy.Login()
    GameUtil.AddGlobalTimer(step, true, function() SDKProxy.Pay { "gem", "Gem", "shiny", 600, 1, 60, "7", "Isle", "r1", "Ann", 30, "url", "0", "x" } end)
    GameUtil.AddGlobalTimer(2 * step, true, function() SDKProxy.Logout() end)
    GameUtil.AddGlobalTimer(3 * step, true, function() show(number + 1) end)
end

local write = newCard("OZ", "Of no channel: the stage calls it itself")
local oz = GameObject.Find("OZCallback"):GetComponent "OZSDKCallback"
oz:RegisterSDKCallback(function(record) write(("login   %s   code %d"):format(record.uid, record.code)) end)
oz:AndroidCallback '{ "code": 1, "uid": "simulated-player" }'
GameUtil.SetProxySDK(1)
if GameObject.Find "RQAndroidCallback" then -- else this is no phone
    show(1)
end
