-- Optional packs, which are downloaded and installed while one plays. Only the edition that keeps itself up to date has any.
local module = {}

local manager = ExpansionPackManager.Instance
local waiting = {} -- by pack: who hears whether it is there

local function tell(id, isThere)
    local callback = waiting[id]
    waiting[id] = nil
    if callback then
        callback(isThere)
    end
end

manager:RegDownloadCallBack4Lua(function(id, success)
    if not success or not manager:StartInstallPackInGame(id) then
        tell(id, false)
    end
end)
manager:RegInstallCallBack4Lua(tell)

function module.list()
    return manager.PackInfoList
end

-- Brings a pack unless it is there, and calls back with whether it is.
function module.bring(id, callback)
    local state, isOnItsWay = manager:GetPackStateType(id), waiting[id] ~= nil
    waiting[id] = callback
    if state == PackStateType.Installed then
        tell(id, true)
    elseif not isOnItsWay and not (state == PackStateType.Downloaded and manager:StartInstallPackInGame(id) or manager:StartDownload(id)) then
        tell(id, false)
    end
end

-- How much of a pack has arrived, from 0 to 1.
function module.progress(id)
    local _, task = manager:GetDownloadingInfo(id)
    return task.totalSize > 0 and task.finishedSize / task.totalSize or 0
end

return module
