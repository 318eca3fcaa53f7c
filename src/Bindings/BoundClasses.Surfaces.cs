using Client.Fx.Surfaces;

namespace Bindings;

[Bind(typeof(CanYing), Only = "mat Play")]
[Bind(typeof(InstanceeRender), Only = "RegisterToInstnceRender UnregisterToInstnceRender")]
[Bind(typeof(ParticleLayerControl), Only = "SetOrderInLayer SetOrderAddSelfInLayer")]
[Bind(typeof(ParticleOrderLayerAuto), Only = "ReGetCompenent UpdateSortingOder AddComponent RemoveConponent")]
[Bind(typeof(SorterTag), Only = "Space3D GetSorter SetSorter SetSpace3D")]
[Bind(typeof(MaterialFxPlayer), Only = "Play Stop SetMaterialToOris OnModelChanged")]
[Bind(typeof(MaterialFxV2))]
[Bind(typeof(TweenShaderEffect), Only = "Begin ChangeHit ChangeColorData ReSaveAll Stop")]
public sealed partial class BoundClasses;
