-- The stage for things that move: counts drags, and makes new things in place of those that have destroyed themselves.
local screen = require "game.screen"

local exhibits = GUIRoot.GetEUIRootObj():FindChild("panel/view/exhibits")

local dragged, count = exhibits:FindChild("CustomDragEventHandler"), 0
local place = dragged:FindChild("star").Transform.LocalPosition
GameUtil.AddCustomDragEndEvent(dragged:FindChild("star"):GetComponent("CustomDragEventHandler"), function()
    count = count + 1
    screen.part(dragged, "count", "Text").Content = "Drags " .. count
    GlideUtils.LocalMove(dragged:FindChild("star").Transform, place, 0.3)
end)

local fleeting = exhibits:FindChild("UISelfDestory")
screen.onClick(fleeting, "make", function()
    fleeting:FindChild("star"):Clone(fleeting.Transform):SetActive(true)
end)
