-- The stage for films and cutscenes.
local gallery = require "stages.gallery"

local find, every = gallery.open "films", gallery.every
local stage, panel = GameObject.Find "films", GUIRoot.GetEUIRootObj():FindChild "panel"
local hint = panel:FindChild("hint"):GetComponent "Text"

local board = find("MediaPlayer"):FindChild("screen/picture"):GetComponent "MediaPlayer"
board.IsLooping = true
board:Play()

stage:FindChild("cinema/picture"):GetComponent("MediaPlayer"):Play()

-- The client calls this when the film of a MobileMoviePlayEnd is over.
function OnCGPlayEnd()
    hint.Content = "The film in the corner is over"
    stage:FindChild("cinema"):SetActive(false)
end

local scene = find("StartCG, DeleteCutscene"):FindChild "scene"
every(6, function() scene:Clone(scene.Parent.Transform):SetActive(true) end)
