-- A rectangle on the screen, as the client hands it over.
function _RectCtor_(x, y, width, height)
    return { x = x or 0, y = y or 0, width = width or 0, height = height or 0 }
end

return _RectCtor_
