-- Long jobs in steps, one each frame, so that the picture goes on moving.
local module = {}

-- Makes a function that does the job: wherever the job yields, it goes on in the next frame. An error ends it and is
-- handed to the last function.
function module.of(job, finished, failed)
    return function(...)
        local steps = coroutine.create(function(...)
            job(...)
            finished()
        end)
        local timer
        local function go(...)
            local succeeded, message = coroutine.resume(steps, ...)
            if coroutine.status(steps) == "dead" then
                GameUtil.RemoveGlobalTimer(timer)
                if not succeeded then
                    failed()
                    error(debug.traceback(steps, message))
                end
            end
        end
        timer = GameUtil.AddGlobalTimer(0, false, go)
        go(...)
    end
end

-- Does jobs side by side. Each gets a function that waits for the next picture, and they share the pictures for which they wait.
function module.together(nextFrame, ...)
    local jobs = {}
    for i, job in ipairs { ... } do
        jobs[i] = coroutine.wrap(function()
            job(coroutine.yield)
            return true
        end)
    end
    while true do
        for i = #jobs, 1, -1 do
            if jobs[i]() then
                table.remove(jobs, i)
            end
        end
        if #jobs == 0 then
            return
        end
        nextFrame()
    end
end

return module
