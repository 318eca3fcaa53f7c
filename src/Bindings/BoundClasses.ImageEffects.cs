using Client.Fx.Screen;
using Client.Fx.Surfaces;
using Client.UI.Motion;
using Engine.Rendering.Effects;
using Engine.Rendering.Effects.Blurs;
using Engine.Rendering.Effects.Colors;
using Engine.Rendering.Effects.Depth;
using Engine.Rendering.Effects.Grading;
using Engine.Rendering.Effects.Vignettes;

namespace Bindings;

[Bind(typeof(ImageEffect))]
[Bind(typeof(Bloom))]
[Bind(typeof(ChromaticAberration))]
[Bind(typeof(WaveDistortion))]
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
[Bind(typeof(ImageEffectBloom))]
[Bind(typeof(ImageGrab))]
[Bind(typeof(EasyDof))]
[Bind(typeof(EnableDepthBuffer))]
[Bind(typeof(CausticsImageEffect))]
[Bind(typeof(MainPostCamera))]
[Bind(typeof(EffectTexture))]
[Bind(typeof(RTT))]
[Bind(typeof(VXTweenBeHurtEffect))]
[Bind(typeof(VXTweenBlurEffect))]
[Bind(typeof(VXTweenFastVignette))]
public sealed partial class BoundClasses;
