using Engine.UI;

namespace Client.UI.Lists;

/// <summary>A cell of a <see cref="UITableView"/>.</summary>
[Unread("cacheTransform")]
public sealed class UITableViewCell : UIComponent
{
    /// <summary>Which cell it is at the moment, counted from 0; whoever fills it sets this.</summary>
    [NotSaved]
    public int index;

    public RectTransform cacheTransform => RectTransform;
}
