using Client.UI.Hud;

namespace Bindings;

[Bind(typeof(EUIPateTextComponent))]
[Bind(typeof(EUISkillCollDownLine))]
[Bind(typeof(HUDFollowTarget))]
[Bind(typeof(HUDText4))]
[Bind(typeof(HUDText5))]
[Bind(typeof(UHUDFollowTarget))]
[Bind(typeof(VXPateTextComponent))]
public sealed partial class BoundClasses;
