-- Gives a text of the game in the player's language, with values in the places that "%s" and the like hold for them.
-- Texts are written in English here; the others stand in content/builtin/texts.txt.
return function(text, ...)
    text = Translation.Of(text)
    return select("#", ...) > 0 and text:format(...) or text
end
