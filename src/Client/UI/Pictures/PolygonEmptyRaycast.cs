using System.Runtime.InteropServices;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.UI.Pictures;

/// <summary>Shows nothing and catches pointers within a polygon whose corners are objects.</summary>
[Unread("lineColor", "isDrawSphere", "isDrawCube", "_radius", "_target")]
public sealed class PolygonEmptyRaycast : Empty4Raycast, IRaycastFilter
{
    /// <summary>The corners in their order.</summary>
    public Transform?[]? lines;

    public bool _usePolygon = true;

    private readonly List<Vector2> _corners = []; // reused by each test

    /// <summary>Without its polygon it catches nothing.</summary>
    public bool usePolygon { get => _usePolygon; set => _usePolygon = value; }

    public bool IsRaycastValid(Vector2 screenPoint, Camera? camera)
    {
        if (!_usePolygon || lines is null || !RectTransform.TryGetWorldPoint(screenPoint, camera, out Vector3 point))
            return false;
        _corners.Clear();
        foreach (Transform? corner in lines)
        {
            if (corner.Exists())
                _corners.Add(corner.Position.AsVector2());
        }
        return Polygon.Contains(CollectionsMarshal.AsSpan(_corners), point.AsVector2());
    }
}
