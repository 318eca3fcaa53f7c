namespace Engine.Rendering.Materials;

/// <summary>How the pixels of a shader pass meet those that are there already.</summary>
internal sealed class PassState
{
    public StateValue Cull = (int)CullMode.Back;
    public StateValue DepthWrite = 1;
    public StateValue DepthTest = (int)CompareFunction.LessEqual;
    public StateValue SourceBlend = (int)BlendFactor.One;
    public StateValue TargetBlend = (int)BlendFactor.Zero;

    /// <summary>Bits: red 1, green 2, blue 4, alpha 8.</summary>
    public StateValue ColorMask = 15;

    public StateValue StencilReference;
    public StateValue StencilCompare = (int)CompareFunction.Always;
    public StateValue StencilPass = (int)StencilOperation.Keep;
    public StateValue StencilFail = (int)StencilOperation.Keep;
    public StateValue StencilReadMask = 255;
    public StateValue StencilWriteMask = 255;

    /// <summary>Pulls surfaces towards the camera (negative), for pictures that lie on others.</summary>
    public StateValue DepthOffset;

    /// <summary>How many planes the vertex stage cuts the mesh off at.</summary>
    public int ClipPlanes;

    public PassState Copy() => (PassState)MemberwiseClone();
}
