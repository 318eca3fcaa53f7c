-- Loads assets and makes scene objects of them.
local module = {}

-- Loads several assets and then calls back with all of them, by the names they were asked under. One that is missing is
-- an error, and the second function hears of it. The third one hears which part of them is there, up to 1.
function module.load(paths, callback, failed, progress)
    local loaded, missing, all = {}, 0, 0
    for _ in pairs(paths) do
        missing, all = missing + 1, all + 1
    end
    for name, path in pairs(paths) do
        GameUtil.AsyncLoad(path, function(asset)
            if asset == nil then
                if failed then
                    failed()
                end
                error("the asset " .. path .. " is missing")
            end
            loaded[name] = asset
            missing = missing - 1
            if progress then
                progress(1 - missing / all)
            end
            if missing == 0 then
                callback(loaded)
            end
        end)
    end
end

return module
