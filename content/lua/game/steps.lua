-- Long jobs in steps, one each frame, so that the picture goes on moving.
local module = {}

-- Makes a function that does the job: wherever the job yields, it goes on in the next frame.
function module.of(job, finished)
    return function(...)
        local steps = coroutine.create(job)
        local timer
        local function go(...)
            local succeeded, message = coroutine.resume(steps, ...)
            if coroutine.status(steps) == "dead" then
                GameUtil.RemoveGlobalTimer(timer)
                if not succeeded then
                    error(debug.traceback(steps, message))
                end
                finished()
            end
        end
        timer = GameUtil.AddGlobalTimer(0, false, go)
        go(...)
    end
end

return module
