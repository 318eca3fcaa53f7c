namespace Bindings;

[Bind(typeof(Quaternion))]
[Bind(typeof(Matrix4x4))]
[Bind(typeof(Rotations))]
[Bind(typeof(Color))]
[Bind(typeof(Color32))]
[Bind(typeof(Ray))]
[Bind(typeof(Bounds))]
[Bind(typeof(AnimationCurve))]
[Bind(typeof(CurveKey))]
[Bind(typeof(Scalar))]
public sealed partial class BoundClasses;
