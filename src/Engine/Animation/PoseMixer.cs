using System.Runtime.InteropServices;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Elements;

namespace Engine.Animation;

/// <summary>Blends the clips that play on a model and writes the resulting pose to its objects.</summary>
/// <remarks>
/// Use: for each layer from the lowest up, <see cref="Add"/> its clips with their weights, then <see cref="EndLayer"/>;
/// at last <see cref="Apply"/>. Values that no clip moves stay as they are, and after that anybody may change a bone.
/// </remarks>
internal sealed class PoseMixer(Transform root)
{
    private readonly List<Channel> _channels = [];
    private readonly Dictionary<(Component, string), int> _indices = [];
    private readonly Dictionary<AnimationClip, int[]> _bindings = []; // for each track its channel, -1 for none
    private readonly List<UIComponent> _drivenUI = [];

    /// <param name="seconds">From the clip's start.</param>
    /// <param name="weight">Counts against those of the other clips on the layer.</param>
    /// <param name="blend">How it goes together with the lower layers.</param>
    /// <param name="mask">Only these objects are moved; none for all.</param>
    public void Add(AnimationClip clip, float seconds, float weight, ClipBlend blend = ClipBlend.Blend, HashSet<Transform>? mask = null)
    {
        if (weight <= 0f)
            return;
        if (!_bindings.TryGetValue(clip, out int[]? binding))
            _bindings.Add(clip, binding = Bind(clip));
        float time = clip.Length > 0f ? Math.Clamp(seconds / clip.Length, 0f, 1f) : 1f;
        Span<Channel> channels = CollectionsMarshal.AsSpan(_channels);
        IReadOnlyList<ClipTrack> tracks = clip.Tracks;
        for (int i = 0; i < binding.Length; i++)
        {
            if (binding[i] < 0)
                continue;
            ref Channel channel = ref channels[binding[i]];
            if (mask is not null && !mask.Contains(channel.Transform))
                continue;
            ClipTrack track = tracks[i];
            Vector4 value = track.Frames is not null
                ? track.SampleFrames(time)
                : track.SampleCurves(seconds, channel.HasValue ? channel.Value : channel.Read());
            if (blend == ClipBlend.Additive)
                channel.AddOnTop(value, track.Frames is null ? track.SampleCurves(0f, value) : track.SampleFrames(0f), weight);
            else
                channel.AddToLayer(value, weight);
        }
    }

    /// <summary>Remembers the pose that was applied last, without what others have changed since: they will do so again.</summary>
    public void KeepPose()
    {
        foreach (ref Channel channel in CollectionsMarshal.AsSpan(_channels))
            channel.Kept = channel.Written ?? channel.Read();
    }

    /// <summary>Adds the pose that was remembered last, like a clip.</summary>
    public void AddKeptPose()
    {
        foreach (ref Channel channel in CollectionsMarshal.AsSpan(_channels))
            channel.AddToLayer(channel.Kept ?? channel.Read(), 1f);
    }

    public void EndLayer()
    {
        foreach (ref Channel channel in CollectionsMarshal.AsSpan(_channels))
            channel.EndLayer();
    }

    public void Apply()
    {
        foreach (ref Channel channel in CollectionsMarshal.AsSpan(_channels))
            channel.Write();
        foreach (UIComponent component in _drivenUI)
        {
            if (component.Exists())
                Guard.Run(component, static component => component.OnAnimationApplied());
        }
    }

    private int[] Bind(AnimationClip clip)
    {
        int[] binding = new int[clip.Tracks.Count];
        for (int i = 0; i < binding.Length; i++)
            binding[i] = ChannelOf(clip.Tracks[i]);
        return binding;
    }

    private int ChannelOf(ClipTrack track)
    {
        Transform? target = track.Path.Length == 0 ? root : root.Find(track.Path);
        Component? component = track.Component == nameof(Transform) ? target
            : target is not null && ComponentTypes.Find(track.Component) is { } type ? target.GameObject.GetComponent(type)
            : null;
        if (component is null)
            return -1; // a model may lack some parts that the clip knows
        if (_indices.TryGetValue((component, track.Member), out int index))
            return index;

        ChannelKind kind = component is not Transform ? ChannelKind.Member : track.Member switch
        {
            nameof(Transform.LocalPosition) => ChannelKind.Position,
            nameof(Transform.LocalRotation) => ChannelKind.Rotation,
            nameof(Transform.LocalScale) => ChannelKind.Scale,
            _ => ChannelKind.Member,
        };
        AnimatedMember? member = kind == ChannelKind.Member ? AnimatedMember.Find(component.GetType(), track.Member) : null;
        if (kind == ChannelKind.Member && member is null)
        {
            Log.Warning($"a clip moves {track.Component}.{track.Member}, which is no number", root);
            return -1;
        }
        index = _channels.Count;
        _channels.Add(new(target!, component, kind, member));
        _indices.Add((component, track.Member), index);
        if (component is UIComponent ui && !_drivenUI.Contains(ui))
            _drivenUI.Add(ui);
        if (component is Graphic && root.GetComponent<Selectable>() is { } control && !_drivenUI.Contains(control)) // it may be a part of it
            _drivenUI.Add(control);
        return index;
    }

    private enum ChannelKind
    {
        Position,
        Rotation,
        Scale,
        Member,
    }

    /// <summary>One value that clips move.</summary>
    private struct Channel(Transform transform, Component component, ChannelKind kind, AnimatedMember? member)
    {
        public bool HasValue;
        public Vector4 Value; // of the layers that are done
        public Vector4? Written; // by the last pose
        public Vector4? Kept;

        private Vector4 _layer; // the average of this layer's clips
        private float _layerWeight;

        public readonly Transform Transform => transform;

        public readonly Vector4 Read() => kind switch
        {
            ChannelKind.Position => transform.LocalPosition.AsVector4(),
            ChannelKind.Rotation => transform.LocalRotation.AsVector4(),
            ChannelKind.Scale => transform.LocalScale.AsVector4(),
            _ => member!.Read(component),
        };

        public void AddToLayer(Vector4 value, float weight)
        {
            _layerWeight += weight;
            _layer = _layerWeight == weight ? value : Mix(_layer, value, weight / _layerWeight);
        }

        public void AddOnTop(Vector4 value, Vector4 start, float weight)
        {
            EndLayer();
            if (!HasValue)
                Value = Read();
            HasValue = true;
            if (kind == ChannelKind.Rotation)
            {
                Quaternion change = Quaternion.Inverse(start.AsQuaternion()) * value.AsQuaternion();
                Value = (Value.AsQuaternion() * Quaternion.Slerp(Quaternion.Identity, change, MathF.Min(weight, 1f))).AsVector4();
            }
            else
                Value += (value - start) * weight;
        }

        public void EndLayer()
        {
            if (_layerWeight <= 0f)
                return;
            Value = HasValue && _layerWeight < 1f ? Mix(Value, _layer, _layerWeight) : _layer;
            HasValue = true;
            _layerWeight = 0f;
        }

        public void Write()
        {
            Written = HasValue ? Value : null;
            if (!HasValue)
                return;
            HasValue = false;
            if (!component.Exists())
                return;
            switch (kind)
            {
                case ChannelKind.Position:
                    transform.LocalPosition = Value.AsVector3();
                    break;
                case ChannelKind.Rotation:
                    transform.LocalRotation = Value.AsQuaternion();
                    break;
                case ChannelKind.Scale:
                    transform.LocalScale = Value.AsVector3();
                    break;
                default:
                    member!.Write(component, Value);
                    break;
            }
        }

        private readonly Vector4 Mix(Vector4 from, Vector4 to, float fraction)
            => kind == ChannelKind.Rotation ? ClipTrack.BlendRotations(from, to, fraction) : Vector4.Lerp(from, to, fraction);
    }
}
