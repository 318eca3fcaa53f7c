-- What people write to each other, on its way and on the screen. Items travel as "[item:3001]", emoji as "[a1]"; who
-- types them sees "[Lantern]" and "[smile]". Behind a backslash a bracket is nothing but a bracket.
local screen = require "game.screen"
local translate = require "game.translate"

local module = {}

local items = {} -- the rows of the item table by their ids
local colors = { "#f8efdd", "#9ad9a8", "#93cdf2", "#ffb27a" } -- by how rare an item is, on dark panels
local emoji = { "smile", "laugh", "cry", "wow", "heart", "lantern", "fish", "blossom" } -- of [a1], [a2] …

-- What people type or paste for them.
local typed = {
    { "😊", 1 }, { "🙂", 1 }, { "😀", 1 }, { ":)", 1 }, { "😂", 2 }, { "😄", 2 }, { "😢", 3 }, { "😭", 3 }, { ":(", 3 },
    { "😮", 4 }, { "😲", 4 }, { "❤️", 5 }, { "❤", 5 }, { "<3", 5 }, { "🏮", 6 }, { "🐟", 7 }, { "🌸", 8 },
}

local names, marks = {}, {} -- from "[a1]" to "[smile]", and back

local breakHere = "\226\128\139" -- isn't seen, but whatever it stands in is no longer what it looks like

local thin = "\226\128\137" -- a narrow space

local noData = Octets.Octets() -- the texts say all there is to say about an item
local formatter = {}

function formatter:S2CItem_ParseData()
    return {}
end

function formatter:ChatItemFormatter(link, kind, id, _, isInput)
    local item = kind == "item" and items[tonumber(id)]
    if not item or isInput then
        return link, nil, false
    end
    return string.format("<color=%s>[0#%d#0#0#item#%s]</color>", colors[item.item_color], item.item_id, translate(item.item_name)), nil, true
end

local function replace(text, known)
    return (text:gsub("(\\?)(%[[^%[%]]*%])", function(slash, mark) return #slash == 0 and known[mark] or nil end))
end

local function name(mark, words)
    names[mark], marks["[" .. words .. "]"] = "[" .. words .. "]", mark
end

-- In the player's language; what he has typed in another one still counts.
local function nameAll()
    for id, item in pairs(items) do
        name("[item:" .. id .. "]", translate(item.item_name))
    end
    for i, words in ipairs(emoji) do
        name("[a" .. i .. "]", translate(words))
    end
end

function module.open()
    for _, item in ipairs(ConfigBinManager.GetConfig("ItemData")) do
        items[item.item_id] = item
    end
    nameAll()
    screen.whenLanguageChanges(nameAll)
    VXChatUtility.SetMsgTable(formatter, module)
end

function module.item(id)
    return items[id]
end

-- What the field shows of a typed text: emoji and items by their names.
function module.inField(text)
    for _, pair in ipairs(typed) do
        local from, to = text:find(pair[1], 1, true)
        while from do
            text = text:sub(1, from - 1) .. names["[a" .. pair[2] .. "]"] .. text:sub(to + 1)
            from, to = text:find(pair[1], from, true)
        end
    end
    return replace(text, names)
end

-- The form in which a typed text travels; nil when nothing is left of it.
function module.toSend(typed)
    local text = VXChatUtility.InputToClient(VXChatUtility.PreProcessChatInput(replace(typed, marks))):match("^%s*(.-)%s*$")
    return #text > 0 and text or nil
end

-- A text for an InlineText: colours, and links to its items. Other tags in it are shown as they stand, not obeyed.
function module.line(text)
    text = text:gsub("<", "<material><</material>"):gsub("%[(%-?%d*#)", "[" .. breakHere .. "%1")
    text = VXChatUtility.ServerToText(text, noData):gsub("\\([\\%[])", { ["\\"] = "\\", ["["] = "[" .. breakHere })
    text = text:gsub("%[a%d+%]", thin .. "%0" .. thin):gsub(thin .. thin, thin) -- emoji touch nothing
    return (text:gsub("%[(%x%x%x%x%x%x)%](.-)%[%-%]", "<color=#%1>%2</color>"))
end

-- The same for a place without links.
function module.plain(text)
    return (module.line(text):gsub("<color=#%x+>%[0#%d+#0#0#item#(.-)%]</color>", "[%1]"))
end

-- The same for an EmojiText.
function module.bubble(text)
    return (module.plain(text):gsub("%[a(%d+)%]", function(number)
        return emoji[tonumber(number)] and "[1#" .. emoji[tonumber(number)] .. "]"
    end))
end

return module
