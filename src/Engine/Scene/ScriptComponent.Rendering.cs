using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Engine.Scene;

/// <remarks>Calls for components beside a camera, and for components beside a renderer.</remarks>
public abstract partial class ScriptComponent
{
    private static readonly Dictionary<RenderCalls, Action<ScriptComponent>> Callbacks = new()
    {
        [RenderCalls.BeforeCull] = static script => script.OnBeforeCull(),
        [RenderCalls.BeforeRender] = static script => script.OnBeforeRender(),
        [RenderCalls.AfterRender] = static script => script.OnAfterRender(),
        [RenderCalls.BeforeDrawn] = static script => script.OnBeforeDrawn(),
        [RenderCalls.Visible] = static script => script.OnVisible(),
        [RenderCalls.Invisible] = static script => script.OnInvisible(),
    };

    /// <summary>Runs before the camera on this object finds out what it sees.</summary>
    public virtual void OnBeforeCull() { }

    /// <summary>Runs before the camera on this object draws; materials changed here count.</summary>
    public virtual void OnBeforeRender() { }

    /// <summary>Runs after the camera on this object has drawn, before its image effects.</summary>
    public virtual void OnAfterRender() { }

    /// <summary>Whether <see cref="OnImageEffect"/> has something to do: the picture isn't copied for an effect that has not.</summary>
    public virtual bool HasImageEffect => true;

    /// <summary>Draws the picture of the camera on this object into another one, changed.</summary>
    /// <remarks>Effects run in the order of the components. One that draws nothing leaves the picture as it is.</remarks>
    public virtual void OnImageEffect(RenderTexture source, RenderTexture target) { }

    /// <summary>Runs before a camera (<see cref="Camera.Current"/>) draws the renderer on this object.</summary>
    public virtual void OnBeforeDrawn() { }

    /// <summary>Runs before a camera draws the renderer on this object after none did, also while this component is disabled.</summary>
    public virtual void OnVisible() { }

    /// <summary>Runs when no camera sees the renderer on this object any more, also while this component is disabled.</summary>
    public virtual void OnInvisible() { }

    internal void Call(RenderCalls call) => Guard.Run(this, Callbacks[call]);

    internal void CallImageEffect(RenderTexture source, RenderTexture target)
        => Guard.Run(this, (source, target), static (effect, pictures) => effect.OnImageEffect(pictures.source, pictures.target));
}
