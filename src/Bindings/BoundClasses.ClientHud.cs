using Client.UI.Hud;

namespace Bindings;

[Bind(typeof(EUISkillCollDownLine))]
public sealed partial class BoundClasses;
