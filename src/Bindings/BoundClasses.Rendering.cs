using Engine.Rendering;
using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Bindings;

[Bind(typeof(Camera))]
[Bind(typeof(CameraSky))]
[Bind(typeof(Light))]
[Bind(typeof(Projector))]
[Bind(typeof(Renderer))]
[Bind(typeof(MeshRenderer))]
[Bind(typeof(SkinnedMeshRenderer))]
[Bind(typeof(SpriteRenderer))]
[Bind(typeof(MeshFilter))]
[Bind(typeof(LodGroup))]
[Bind(typeof(LodLevel))]
[Bind(typeof(Terrain))]
[Bind(typeof(ReflectionProbe))]
[Bind(typeof(LensFlareLayer))]
[Bind(typeof(Texture))]
[Bind(typeof(Texture2D))]
[Bind(typeof(RenderTexture))]
[Bind(typeof(Sprite))]
[Bind(typeof(Shader))]
[Bind(typeof(ShaderProperty))]
[Bind(typeof(Material))]
[Bind(typeof(Mesh))]
[Bind(typeof(SubMesh))]
[Bind(typeof(Graphics))]
[Bind(typeof(Gizmos))]
[Bind(typeof(LightmapSettings))]
[Bind(typeof(Lightmap))]
[Bind(typeof(Quality))]
[Bind(typeof(RenderSettings))]
public sealed partial class BoundClasses;
