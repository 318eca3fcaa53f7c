/*
 * Checks that a linear layout group turns its direction with the screen. A script sets the
 * orientation of a row with two children, and the size of the second, which shows the direction,
 * is read before and after the device is resized.
 */
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.UI;

namespace Client.Tests.UI;

public sealed class LinearLayoutGroupTests : IDisposable
{
    private const string Row = """
        {
          "name": "row",
          "components": [{ "type": "RectTransform", "SizeDelta": [300, 300] }, { "type": "LinearLayoutGroup", "SplitSetting": true, "verticalSpacing": 20 }],
          "children": [{ "name": "first", "components": [{ "type": "RectTransform" }] }, { "name": "second", "components": [{ "type": "RectTransform" }] }]
        }
        """;

    private readonly ScriptedPanel _panel = new();

    public void Dispose()
    {
        _panel.Dispose();
        // The test resizes the device that Graphics holds, so a new one is put in its place.
        Graphics.Device = new NullDevice();
    }

    /// <summary>
    /// Side by side, each child gets 300 / 2 = 150 of the width; one above the other, the spacing
    /// comes off first: (300 - 20) / 2 = 140.
    /// </summary>
    [Theory]
    [InlineData("AlongLongSide", "150 300", "300 140")]
    [InlineData("AlongShortSide", "300 140", "150 300")]
    [InlineData("Vertical", "300 140", "300 140")]
    public void DirectionFollowsHowTheScreenIsHeld(string orientation, string wide, string tall)
    {
        _panel.Show(Row);
        _panel.Scripts.Run($"row:GetComponent('LinearLayoutGroup').Orientation = LinearOrientation.{orientation}");
        _panel.Frames(2);
        Assert.Equal(wide, Size());
        Graphics.Device.Resize(720, 1280);
        _panel.Frames(2);
        Assert.Equal(tall, Size());
    }

    private string Size()
    {
        Vector2 size = ((RectTransform)_panel.Find("second").Transform).Rect.Size;
        return $"{size.X} {size.Y}";
    }
}
