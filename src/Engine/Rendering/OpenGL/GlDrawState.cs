/*
 * Carries the state of a draw from one OpenGL context to another. Read asks the first context for
 * its settings, and Apply makes the same settings in the second. Program, Kind, Channels and
 * Target come from the caller, and Apply leaves them alone. As the bytes serve as a key, Read
 * skips the details of whatever is switched off, so that draws differing only in settings without
 * effect get equal keys.
 */
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>On what it depends how drivers compile a draw, beside its textures.</summary>
/// <remarks>Its bytes are a part of a key: each field has four of them, so that nothing lies between.</remarks>
internal struct GlDrawState
{
    private const int ClipPlanes = 6;

    public uint Program;
    public PrimitiveType Kind;
    public int Channels;
    private InternalFormat _targetColor, _targetDepth;
    private int _targetSamples;
    /// <summary>
    /// Switches are ints of 0 or 1 and sets are bits in an int, as a bool would take one byte and
    /// break the rule of four.
    /// </summary>
    private int _colorMask, _depthOffset, _clipPlanes;
    private int _blends, _testsDepth, _testsStencil; // what follows belongs to these, and stays 0 where they are off
    private BlendingFactor _source, _target, _sourceAlpha, _targetAlpha;
    private DepthFunction _depthTest;
    private int _writesDepth;
    private StencilFunction _stencilTest;
    private StencilOp _stencilFail, _stencilDepthFail, _stencilPass;
    private int _stencilReadMask, _stencilWriteMask;

    public GlTargetKind Target
    {
        readonly get => new(_targetColor, _targetDepth, _targetSamples);
        // Can be set only while the value is created; Read doesn't touch these three fields.
        init => (_targetColor, _targetDepth, _targetSamples) = (value.Color, value.Depth, value.Samples);
    }

    /// <summary>Notes what is set in a context.</summary>
    public void Read(GL gl)
    {
        Span<int> mask = stackalloc int[4];
        gl.GetInteger(GetPName.ColorWritemask, mask);
        // Red is bit 0 and alpha bit 3, so writing only red and blue gives 1 + 4 = 5.
        _colorMask = mask[0] | mask[1] << 1 | mask[2] << 2 | mask[3] << 3;
        _depthOffset = IsOn(gl, EnableCap.PolygonOffsetFill);
        // Bits are only added, never cleared, so Read needs a value whose planes are still 0.
        // Planes 0 and 2 give 5.
        for (int plane = 0; plane < ClipPlanes; plane++)
            _clipPlanes |= IsOn(gl, EnableCap.ClipDistance0 + plane) << plane;
        (_blends, _testsDepth, _testsStencil) = (IsOn(gl, EnableCap.Blend), IsOn(gl, EnableCap.DepthTest), IsOn(gl, EnableCap.StencilTest));
        if (_blends != 0)
        {
            (_source, _target) = ((BlendingFactor)gl.GetInteger(GLEnum.BlendSrcRgb), (BlendingFactor)gl.GetInteger(GLEnum.BlendDstRgb));
            (_sourceAlpha, _targetAlpha) = ((BlendingFactor)gl.GetInteger(GLEnum.BlendSrcAlpha), (BlendingFactor)gl.GetInteger(GLEnum.BlendDstAlpha));
        }
        // OpenGL writes no depth while the depth test is off, so the write mask matters only here.
        if (_testsDepth != 0)
            (_depthTest, _writesDepth) = ((DepthFunction)gl.GetInteger(GLEnum.DepthFunc), gl.GetInteger(GLEnum.DepthWritemask));
        if (_testsStencil != 0)
        {
            _stencilTest = (StencilFunction)gl.GetInteger(GLEnum.StencilFunc);
            _stencilFail = (StencilOp)gl.GetInteger(GLEnum.StencilFail);
            _stencilDepthFail = (StencilOp)gl.GetInteger(GLEnum.StencilPassDepthFail);
            _stencilPass = (StencilOp)gl.GetInteger(GLEnum.StencilPassDepthPass);
            (_stencilReadMask, _stencilWriteMask) = (gl.GetInteger(GLEnum.StencilValueMask), gl.GetInteger(GLEnum.StencilWritemask));
        }
    }

    /// <summary>Sets the same in another context.</summary>
    public readonly void Apply(GL gl)
    {
        gl.ColorMask((_colorMask & 1) != 0, (_colorMask & 2) != 0, (_colorMask & 4) != 0, (_colorMask & 8) != 0);
        Switch(gl, EnableCap.PolygonOffsetFill, _depthOffset);
        // Takes the bits apart again: 5 switches planes 0 and 2 on and the other four off.
        for (int plane = 0; plane < ClipPlanes; plane++)
            Switch(gl, EnableCap.ClipDistance0 + plane, _clipPlanes >> plane & 1);
        Switch(gl, EnableCap.Blend, _blends);
        Switch(gl, EnableCap.DepthTest, _testsDepth);
        Switch(gl, EnableCap.StencilTest, _testsStencil);
        if (_blends != 0)
            gl.BlendFuncSeparate(_source, _target, _sourceAlpha, _targetAlpha);
        // With the test off the fields hold 0, which is no valid depth function, so the context
        // keeps what it had.
        if (_testsDepth != 0)
        {
            gl.DepthFunc(_depthTest);
            gl.DepthMask(_writesDepth != 0);
        }
        if (_testsStencil != 0)
        {
            // Read doesn't note the reference value, so 0 stands here, and draws that differ only
            // in it share a key.
            gl.StencilFunc(_stencilTest, 0, (uint)_stencilReadMask);
            gl.StencilOp(_stencilFail, _stencilDepthFail, _stencilPass);
            gl.StencilMask((uint)_stencilWriteMask);
        }
    }

    private static int IsOn(GL gl, EnableCap what) => gl.IsEnabled(what) ? 1 : 0;

    /// <summary>
    /// Switches off explicitly, too, as an earlier Apply may have left the feature on in this
    /// context.
    /// </summary>
    private static void Switch(GL gl, EnableCap what, int on)
    {
        if (on != 0)
            gl.Enable(what);
        else
            gl.Disable(what);
    }
}
