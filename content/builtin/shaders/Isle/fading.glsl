// For what fades when it would hide the player: how much of it is shown, and how it is blended with what lies behind.
#pragma property _Shown float 1
#pragma property _SourceBlend float 1
#pragma property _TargetBlend float 0
#pragma blend [_SourceBlend] [_TargetBlend]
