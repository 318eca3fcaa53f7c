using Engine.Rendering.Effects;
using Engine.Rendering.Effects.Blurs;
using Engine.Rendering.Effects.Colors;
using Engine.Rendering.Effects.Grading;
using Engine.Rendering.Effects.Vignettes;

namespace Bindings;

[Bind(typeof(Bloom))]
[Bind(typeof(GaussianBlur))]
[Bind(typeof(ImageEffectRadialBlur))]
[Bind(typeof(ImageEffectWiggleBlur))]
[Bind(typeof(ImageEffectUIBlur))]
[Bind(typeof(ImageEffectsHueSaturationValue))]
[Bind(typeof(ShadowsMidtonesHighlights))]
[Bind(typeof(TonemappingColorGrading))]
[Bind(typeof(LUTSettings))]
[Bind(typeof(ChangeLutContribution))]
[Bind(typeof(Vignette))]
[Bind(typeof(VignetteUpdater))]
[Bind(typeof(FastVignette))]
public sealed partial class BoundClasses;
