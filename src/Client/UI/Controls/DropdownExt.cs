using Engine.UI.Controls;

namespace Client.UI.Controls;

/// <summary>A dropdown under the name that panels and scripts of this game know.</summary>
[ForScripts]
public sealed class DropdownExt : Dropdown;
