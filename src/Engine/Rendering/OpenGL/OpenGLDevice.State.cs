/*
 * Turns the state of a shader pass into OpenGL calls, leaving out those that would repeat what the
 * context already has. ApplyState resolves each setting to a number, and a setter compares it with
 * the field that remembers the last one sent. The fields are right only as long as nobody else
 * changes the context; after that, ForgetState must run. Wiping the window's depth is put off
 * until a draw tests or writes depth or uses the stencil.
 */
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <remarks>OpenGL keeps its state between draws; only what differs is sent.</remarks>
public sealed partial class OpenGLDevice
{
    /// <summary>
    /// Unlike any real setting, so that the next call of a setter always sends its value.
    /// </summary>
    private const int Unknown = int.MinValue;

    private GlProgram? _program;
    private int _cull, _depthTest, _depthWrite, _sourceBlend, _targetBlend, _colorMask, _depthOffset, _stencilWriteMask;
    private (int Compare, int Reference, int ReadMask, int Pass, int Fail) _stencil;
    private int _clipPlanes;
    private bool _isDepthEmpty; // wiped, and nothing drawn since that could hide something: interfaces need no test
    private Rect? _staleDepth; // where depth and stencil values of the window are still to be wiped: whatever needs them does it, interfaces seldom do

    /// <summary>
    /// A stencil that lets everything pass is still in use if one of its operations isn't 0,
    /// because it then changes the stored values.
    /// </summary>
    private bool UsesStencil
        => _stencil.Compare is not ((int)CompareFunction.Always or (int)CompareFunction.Disabled) || _stencil.Pass != 0 || _stencil.Fail != 0;

    /// <summary>
    /// Forgets the program, bindings and settings together, so that the next draw sends them all
    /// again. Forgetting only some would let a draw run with what others left behind.
    /// </summary>
    private void ForgetState()
    {
        _program = null;
        _inputs.Choose();
        _cull = _depthTest = _depthWrite = _sourceBlend = _targetBlend = _colorMask = _depthOffset = _stencilWriteMask = _clipPlanes = Unknown;
        _stencil = (Unknown, 0, 0, 0, 0);
        Array.Clear(_boundTextures);
        _valuesOf = default;
    }

    private void UseProgram(GlProgram program)
    {
        if (_program == program)
            return;
        _program = program;
        _gl.UseProgram(program.Id);
        // The new program has uniforms of its own, so ApplyValues must go through them even if the
        // material is the same.
        _valuesOf = default;
    }

    private void ApplyState(PassState state, in DrawCommand command)
    {
        int cull = Resolve(state.Cull, command);
        // Inverting swaps front and back; a pass that culls nothing stays that way.
        if (command.InvertsCulling && cull != (int)CullMode.Off)
            cull = cull == (int)CullMode.Back ? (int)CullMode.Front : (int)CullMode.Back;
        SetCull(cull);
        int depthTest = Resolve(state.DepthTest, command);
        bool writesDepth = Resolve(state.DepthWrite, command) != 0;
        // Must come before the depth test is chosen: OpenGL writes no depth while the test is off,
        // so a draw that writes depth has to keep its test even in an empty buffer.
        _isDepthEmpty &= !writesDepth;
        // In a wiped buffer LessEqual hides nothing, so the test is dropped. On the window that
        // can also spare the wipe below, which looks at the test as it was just set.
        SetDepthTest(_isDepthEmpty && depthTest == (int)CompareFunction.LessEqual ? (int)CompareFunction.Disabled : depthTest);
        SetStencil(
            Resolve(state.StencilCompare, command), Resolve(state.StencilReference, command), Resolve(state.StencilReadMask, command),
            Resolve(state.StencilPass, command), Resolve(state.StencilFail, command));
        // Stands after the test and stencil, which decide whether a wipe is needed, and before the
        // write settings, because WipeDepth changes both write masks and the pass's own must
        // follow.
        if (_targetKind == GlTargetKind.Screen && (writesDepth || _depthTest != (int)CompareFunction.Disabled || UsesStencil))
            WipeDepth();
        SetDepthWrite(writesDepth);
        SetStencilWriteMask(Resolve(state.StencilWriteMask, command));
        SetBlend(Resolve(state.SourceBlend, command), Resolve(state.TargetBlend, command));
        SetColorMask(Resolve(state.ColorMask, command));
        SetDepthOffset(Resolve(state.DepthOffset, command));
        SetClipPlanes(state.ClipPlanes);
    }

    /// <summary>Wipes the window's depth and stencil values where that has been put off.</summary>
    private void WipeDepth()
    {
        if (_staleDepth is not { } area)
            return;
        // Cleared at once, so that later draws don't wipe away the depth of earlier ones.
        _staleDepth = null;
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        SetScissor(area);
        // A clear obeys the scissor and the write masks. Left closed by an earlier pass, they
        // would keep old values in place. Going through the setters keeps the remembered state
        // true.
        SetDepthWrite(true);
        SetStencilWriteMask(255);
        _gl.Clear(DepthAndStencil);
    }

    private static int Resolve(StateValue value, in DrawCommand command)
        => value.PropertyId == 0 ? value.Number : (int)FindValue(value.PropertyId, command, command.Shader.FindProperty(value.PropertyId)?.DefaultVector ?? default).Vector.X;

    private void SetCull(int cull)
    {
        if (!Fields.Change(ref _cull, cull))
            return;
        Switch(EnableCap.CullFace, cull != (int)CullMode.Off);
        _gl.CullFace(cull == (int)CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
    }

    private void SetDepthTest(int compare)
    {
        if (!Fields.Change(ref _depthTest, compare))
            return;
        Switch(EnableCap.DepthTest, compare != (int)CompareFunction.Disabled);
        // With the test off the function isn't sent. Nothing is lost, since switching it on again
        // is a change and sends the function then.
        if (compare != (int)CompareFunction.Disabled)
            _gl.DepthFunc((DepthFunction)Function(compare));
    }

    private void SetDepthWrite(bool writes)
    {
        if (Fields.Change(ref _depthWrite, writes ? 1 : 0))
            _gl.DepthMask(writes);
    }

    private void SetBlend(int source, int target)
    {
        if (_sourceBlend == source && _targetBlend == target)
            return;
        (_sourceBlend, _targetBlend) = (source, target);
        // One and Zero simply replace the old colour, which is what happens without blending.
        Switch(EnableCap.Blend, source != (int)BlendFactor.One || target != (int)BlendFactor.Zero);
        // Transparent things add to the alpha of what they cover, so that a render texture knows where it was drawn on.
        bool isCovering = source == (int)BlendFactor.SourceAlpha && target == (int)BlendFactor.OneMinusSourceAlpha;
        // Example: alpha 0.5 drawn over alpha 0.5 gives 0.5 x 1 + 0.5 x 0.5 = 0.75. With the
        // source alpha as factor it would be 0.25 + 0.25 = 0.5, as if nothing had been added.
        _gl.BlendFuncSeparate(Factor(source), Factor(target), isCovering ? BlendingFactor.One : Factor(source), Factor(target));
    }

    private void SetColorMask(int mask)
    {
        if (!Fields.Change(ref _colorMask, mask))
            return;
        // Bits 1, 2, 4 and 8 stand for red, green, blue and alpha: 15 writes them all, 7 leaves
        // alpha alone.
        _gl.ColorMask((mask & 1) != 0, (mask & 2) != 0, (mask & 4) != 0, (mask & 8) != 0);
    }

    private void SetDepthOffset(int offset)
    {
        if (!Fields.Change(ref _depthOffset, offset))
            return;
        Switch(EnableCap.PolygonOffsetFill, offset != 0);
        // The one number serves both as the factor for the slope and as the constant units.
        _gl.PolygonOffset(offset, offset);
    }

    private void SetStencil(int compare, int reference, int readMask, int pass, int fail)
    {
        if (!Fields.Change(ref _stencil, (compare, reference, readMask, pass, fail)))
            return;
        // UsesStencil reads _stencil, so the field has to hold the new values by now.
        Switch(EnableCap.StencilTest, UsesStencil);
        _gl.StencilFunc((StencilFunction)Function(compare), reference, (uint)readMask);
        // OpenGL takes the operations in the order stencil fails, depth fails, both pass. Where
        // only the depth test fails, the stored value is kept.
        _gl.StencilOp(Operation(fail), Silk.NET.OpenGL.StencilOp.Keep, Operation(pass));
    }

    private void SetStencilWriteMask(int mask)
    {
        if (!Fields.Change(ref _stencilWriteMask, mask))
            return;
        _gl.StencilMask((uint)mask);
    }

    private void SetClipPlanes(int count)
    {
        if (!Fields.Change(ref _clipPlanes, count))
            return;
        // Goes through all six, so that planes of an earlier pass are switched off: a count of 2
        // leaves planes 0 and 1 on and turns 2 to 5 off.
        for (int plane = 0; plane < 6; plane++)
            Switch(EnableCap.ClipDistance0 + plane, plane < count);
    }

    private void Switch(EnableCap what, bool on)
    {
        if (on)
            _gl.Enable(what);
        else
            _gl.Disable(what);
    }

    /// <remarks>OpenGL numbers the functions in the same order.</remarks>
    private static GLEnum Function(int compare)
        => compare is >= (int)CompareFunction.Never and < (int)CompareFunction.Always ? GLEnum.Never + compare - (int)CompareFunction.Never : GLEnum.Always;

    /// <summary>
    /// Numbers that aren't listed count as One, so a bad value from a material still gives a factor
    /// OpenGL accepts.
    /// </summary>
    private static BlendingFactor Factor(int factor) => (BlendFactor)factor switch
    {
        BlendFactor.Zero => BlendingFactor.Zero,
        BlendFactor.TargetColor => BlendingFactor.DstColor,
        BlendFactor.SourceColor => BlendingFactor.SrcColor,
        BlendFactor.OneMinusTargetColor => BlendingFactor.OneMinusDstColor,
        BlendFactor.SourceAlpha => BlendingFactor.SrcAlpha,
        BlendFactor.OneMinusSourceColor => BlendingFactor.OneMinusSrcColor,
        BlendFactor.TargetAlpha => BlendingFactor.DstAlpha,
        BlendFactor.OneMinusTargetAlpha => BlendingFactor.OneMinusDstAlpha,
        BlendFactor.SourceAlphaSaturate => BlendingFactor.SrcAlphaSaturate,
        BlendFactor.OneMinusSourceAlpha => BlendingFactor.OneMinusSrcAlpha,
        _ => BlendingFactor.One,
    };

    /// <summary>
    /// Numbers that aren't listed leave the stored stencil value as it is.
    /// </summary>
    private static StencilOp Operation(int operation) => (StencilOperation)operation switch
    {
        StencilOperation.Zero => StencilOp.Zero,
        StencilOperation.Replace => StencilOp.Replace,
        StencilOperation.Increment => StencilOp.Incr,
        StencilOperation.Decrement => StencilOp.Decr,
        StencilOperation.Invert => StencilOp.Invert,
        StencilOperation.IncrementWrap => StencilOp.IncrWrap,
        StencilOperation.DecrementWrap => StencilOp.DecrWrap,
        _ => StencilOp.Keep,
    };
}
