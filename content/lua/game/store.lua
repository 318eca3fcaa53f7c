-- The store of the phone that the game runs on: one logs in, buys and shares there. Other machines have none.
local module = {}

local waiting = {} -- by the number of an event: who hears how it ended

local function listen(report)
    local answer = waiting[report.callBackEvent]
    waiting[report.callBackEvent] = nil
    if answer then
        answer(report.code == RQSDKCallback.callbackMethodSuccess, report.code == RQSDKCallback.callbackMethodCancel)
    end
end

function module.isThere()
    return DeviceInfo.IsMobile and GameObject.Find("RQAndroidCallback") ~= nil
end

-- Asks the store for something, and hears whether it worked and, if not, whether the player gave up.
local function ask(event, answer, call, ...)
    GameObject.Find("RQAndroidCallback"):GetComponent("RQSDKCallback"):RegisterSDKCallback(listen)
    waiting[event] = answer
    call(...)
end

function module.login(answer)
    ask(RQSDKCallback.callbackLoginEvent, answer, SDKProxy.Login)
end

-- goods: what the store calls it.
function module.buy(goods, answer)
    ask(RQSDKCallback.callbackPayEvent, answer, SDKProxy.Pay, { goods })
end

function module.share(words, answer)
    ask(RQSDKCallback.callbackShareEvent, answer, SDKProxy.Share, { words })
end

return module
