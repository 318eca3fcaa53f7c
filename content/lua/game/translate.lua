-- Gives a text of the game in the player's language, with values in the places that "%s" and the like hold for them.
-- Texts are written in English here; the others stand in content/builtin/texts.txt.
-- A text that differs for one and for many holds both, such as "%d shell|%d shells"; the first value is the number.
return function(text, ...)
    text = Translation.Of(text)
    local one, many = text:match "^(.-)|(.*)$"
    if one then
        text = (...) == 1 and one or many
    end
    return select("#", ...) > 0 and text:format(...) or text
end
