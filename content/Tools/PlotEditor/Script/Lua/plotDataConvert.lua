-- Turns the game's configuration files of plots and faces into JSON for the plot tool, and back. Such a file returns a
-- table; the events of a plot are tables in it, while the tool wants a JSON text for each.
local escapes = { b = "\b", f = "\f", n = "\n", r = "\r", t = "\t" }

local function utf8(code)
    if code < 0x80 then
        return string.char(code)
    end
    local tail = ""
    local first = 0x40 -- what still fits into the first byte, halved with each byte behind it
    repeat
        tail = string.char(0x80 + code % 0x40) .. tail
        code = math.floor(code / 0x40)
        first = first / 2
    until code < first
    return string.char(0x100 - 2 * first + code) .. tail
end

-- Objects come back as a table and the order of their members, so that files look like the records.
local orders = setmetatable({}, { __mode = "k" })

local function decode(json)
    local at = 1
    local value

    local function fail(wanted)
        error(("JSON: %s is missing at byte %d"):format(wanted, at), 0)
    end

    local function take(pattern)
        local from, to, found = json:find("^%s*(" .. pattern .. ")", at)
        if from then
            at = to + 1
        end
        return found
    end

    local function text()
        local parts = {}
        while true do
            local plain, stop = json:match('^([^"\\]*)(["\\])', at)
            if not plain then
                fail("the end of a text")
            end
            parts[#parts + 1] = plain
            at = at + #plain + 1
            if stop == '"' then
                return table.concat(parts)
            end
            local code = json:match("^u(%x%x%x%x)", at)
            if code then
                at, code = at + 5, tonumber(code, 16)
                local low = code >= 0xD800 and code < 0xDC00 and json:match("^\\u([dD][c-fC-F]%x%x)", at)
                if low then
                    at, code = at + 6, 0x10000 + (code - 0xD800) * 0x400 + tonumber(low, 16) - 0xDC00
                end
                parts[#parts + 1] = utf8(code)
            else
                local letter = json:sub(at, at)
                parts[#parts + 1] = escapes[letter] or letter
                at = at + 1
            end
        end
    end

    local function list(close, read)
        if take(close) then
            return
        end
        repeat
            read()
        until not take(",")
        if not take(close) then
            fail(close)
        end
    end

    function value()
        if take('"') then
            return text()
        elseif take("{") then
            local object, order = {}, {}
            list("}", function()
                if not take('"') then
                    fail("a name")
                end
                local name = text()
                if not take(":") then
                    fail(":")
                end
                object[name], order[#order + 1] = value(), name
            end)
            orders[object] = order
            return object
        elseif take("%[") then
            local items = {}
            list("%]", function() items[#items + 1] = value() end)
            return items
        end
        local word = take("[%w%.%+%-]+")
        if word == "true" or word == "false" then
            return word == "true"
        end
        return word ~= "null" and (tonumber(word or "") or fail("a value")) or nil
    end

    return value()
end

local function isList(value)
    return #value > 0 or next(value) == nil
end

local function namesOf(object)
    local names = orders[object]
    if not names then
        names = {}
        for name in pairs(object) do
            names[#names + 1] = name
        end
        table.sort(names)
    end
    return names
end

local function encode(value)
    local kind, parts = type(value), {}
    if kind == "string" then
        return '"' .. value:gsub('[%c"\\]', function(letter) return ("\\u%04x"):format(letter:byte()) end) .. '"'
    elseif kind ~= "table" then
        return tostring(value)
    elseif isList(value) then
        for i, item in ipairs(value) do
            parts[i] = encode(item)
        end
        return "[" .. table.concat(parts, ",") .. "]"
    end
    for _, name in ipairs(namesOf(value)) do
        parts[#parts + 1] = encode(name) .. ":" .. encode(value[name])
    end
    return "{" .. table.concat(parts, ",") .. "}"
end

-- A value as Lua writes it. Lists of plain values and small tables stay on a line.
local function write(value, indent)
    if type(value) == "string" then
        return (("%q"):format(value):gsub("\\\n", "\\n"))
    elseif type(value) ~= "table" then
        return tostring(value)
    end
    local parts, inner = {}, indent .. "    "
    if isList(value) then
        for i, item in ipairs(value) do
            parts[i] = write(item, inner)
        end
    else
        for _, name in ipairs(namesOf(value)) do
            if value[name] ~= nil then
                parts[#parts + 1] = name .. " = " .. write(value[name], inner)
            end
        end
    end
    local line = table.concat(parts, ", ")
    if line == "" then
        return "{}"
    elseif indent ~= "" and #line < 100 and not line:find("\n") then
        return "{ " .. line .. " }"
    end
    return "{\n" .. inner .. table.concat(parts, ",\n" .. inner) .. ",\n" .. indent .. "}"
end

-- The file at a path as JSON. It is data: its chunk gets nothing to call.
function plotDataImport(path)
    local file = assert(io.open(path, "rb"))
    local text = file:read("*a"):gsub("^\239\187\191", "") -- the byte order mark
    file:close()
    assert(text:byte() ~= 27, path .. " is no text")
    local data = setfenv(assert(loadstring(text, "@" .. path)), {})()
    assert(type(data) == "table", path .. " returns no table")
    if data.events then
        data.eventsJson = {}
        for i, event in ipairs(data.events) do
            data.eventsJson[i] = encode(event)
        end
        data.events = nil
    end
    return encode(data)
end

-- Writes the file beside its place first, so that a failure leaves the old one whole.
function plotDataExport(json, path)
    local data = decode(json)
    if data.eventsJson then
        data.events = {}
        for i, event in ipairs(data.eventsJson) do
            data.events[i] = decode(event)
        end
        for i, name in ipairs(orders[data]) do
            orders[data][i] = name == "eventsJson" and "events" or name
        end
        data.eventsJson = nil
    end
    local beside = path .. ".new"
    local file = assert(io.open(beside, "wb"))
    assert(file:write("return ", write(data, ""), "\n"))
    assert(file:close())
    if not os.rename(beside, path) then -- not everywhere does it replace a file
        os.remove(path)
        assert(os.rename(beside, path))
    end
end
