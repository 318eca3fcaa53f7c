-- Messages that one speaks: recorded here, sent to everybody, and heard by clicking on their lines.
local session = require "game.session"

local module = {}

local codec, frequency = 1, 8000 -- samples a second
local longest = 15 -- seconds of a message
local loudness, most, least = 1.4, 1, -1 -- how much louder messages are played, and where samples end
local mostKept = 40 -- messages; the oldest give way
local grace = 1 -- seconds after a message has ended by itself in which one may still mean to send it

local speech, isRecording, left
local ended = -grace -- when the last one has ended by itself
local kept, last = {}, 0 -- messages by their numbers

function RaiseAudio()
    return loudness, most, least
end

-- Seconds of a message: the codec takes half a byte for each sample.
local function length(sound)
    return math.max(1, math.floor(#sound * 2 / frequency + 0.5))
end

function module.open()
    speech = GameObject.GameObject("Voice"):AddComponent("SpeechChat")
    speech:SetLuaCallback({ onSpeechStop = function() end, onSpeechCancel = function() end })
end

function module.isRecording() return isRecording end

-- Begins to record, or ends and sends what was said. Answers false when there is no microphone.
function module.toggle()
    if isRecording then
        isRecording = false
        local message = speech:StopRecording("", 0, codec, 0)
        if message then
            session.speak(message.string)
        end
        return true
    elseif Clock.RealTime - ended < grace then
        return true
    end
    isRecording, left = speech:StartRecording("", false, longest, frequency), longest
    return isRecording
end

-- Sends a message that has become as long as it may; answers whether it has.
function module.tick(seconds)
    if not isRecording then
        return false
    end
    left = left - seconds
    if left > 0 then
        return false
    end
    module.toggle()
    ended = Clock.RealTime
    return true
end

-- Keeps a message that has come; gives its number and how many seconds it takes.
function module.keep(sound)
    last = last + 1
    kept[last], kept[last - mostKept] = sound, nil
    return last, length(sound)
end

-- Lets a message be heard, unless it has gone.
function module.play(number)
    if kept[number] then
        speech:PlayAudio(kept[number], frequency, codec)
    end
end

return module
