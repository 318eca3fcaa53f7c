/*
 * Blends linearly between two colours, reading and writing through one lookup, so Begin starts
 * from the very component that each update then changes.
 */
using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;
using Engine.WKit.Widgets;

namespace Engine.WKit.Tweens;

/// <summary>Changes the colour of a widget, else of what the object's renderer draws with, else of its light.</summary>
[ForScripts]
public sealed class WKTweenColor() : WKTween<Color>(Color.White)
{
    private Component? _target;

    /// <summary>White on an object without a colour.</summary>
    public override Color value
    {
        get => FindTarget() switch
        {
            WKWidget widget => widget.Color,
            Renderer renderer => renderer.Material?.Color ?? Color.White,
            Light light => light.Color,
            _ => Color.White,
        };
        set
        {
            switch (FindTarget())
            {
                case WKWidget widget:
                    widget.Color = value;
                    break;
                // A renderer without a material matches no case: the write is dropped, even if the
                // object has a light too, and reading gives white.
                case Renderer { Material: { } material }:
                    material.Color = value;
                    break;
                case Light light:
                    light.Color = value;
                    break;
            }
        }
    }

    public static WKTweenColor? Begin(GameObject target, float duration, Color end) => Begin<WKTweenColor>(target, duration, end);

    public override void OnUpdate(float factor, bool isFinished) => value = Color.Lerp(from, to, factor);

    /// <summary>
    /// Searches again only once the kept component is gone, so a widget added while a renderer is
    /// kept goes unnoticed; when nothing is found, each access searches anew.
    /// </summary>
    private Component? FindTarget()
        => _target.Exists() ? _target : _target = (Component?)GetComponent<WKWidget>() ?? (Component?)GetComponent<Renderer>() ?? GetComponent<Light>();
}
