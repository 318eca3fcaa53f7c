using System.Text;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rigs;
using Engine.Scene.Saving;
using Engine.UI.Controls;

namespace Engine.Tests.Scene.Saving;

public sealed class SceneFileTests : IDisposable
{
    private readonly World _world = new();

    public SceneFileTests() => ComponentTypes.Add(typeof(SceneFileTests).Assembly);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ClonesGetTheSavedValuesAndReferencesIntoThemselves()
    {
        GameObject template = Read("""
            {
              "name": "lamp", "id": "lamp", "layer": "Water", "position": [1, 2, 3], "rotation": [0, 90, 0],
              "components": [ { "type": "Holder", "Number": 7, "Tint": "#ff0000", "Kind": "World",
                "Target": "#bulb", "Body": "#bulb", "Entries": [ { "Text": "a", "Where": "#lamp" }, { "Text": "b" } ],
                "Curve": [ [0, 0], [1, 2] ], "_secret": 5 } ],
              "children": [ { "name": "bulb", "id": "bulb", "active": false } ]
            }
            """);
        Holder original = template.GetComponent<Holder>()!;
        Assert.False(original.IsActiveAndEnabled);

        GameObject clone = template.Clone();
        Holder copy = clone.GetComponent<Holder>()!;
        Assert.Equal(("lamp", Layers.Water, new Vector3(1f, 2f, 3f)), (clone.Name, clone.Layer, clone.Transform.Position));
        Assert.Equal((7, new Color(1f, 0f, 0f), Space.World, 5), (copy.Number, copy.Tint, copy.Kind, copy.Secret));
        Assert.Equal(7, copy.NumberAtCreation);
        Assert.Same(clone.Transform.Find("bulb")!.GameObject, copy.Target);
        Assert.Same(clone.Transform.Find("bulb"), copy.Body);
        Assert.Same(clone, copy.Entries[0].Where);
        Assert.NotSame(original.Entries[1], copy.Entries[1]);
        Assert.Equal("b", copy.Entries[1].Text);
        Assert.NotSame(original.Curve, copy.Curve);
        Assert.Equal(1f, copy.Curve!.Evaluate(0.5f), 3);
        Assert.False(copy.Target!.ActiveSelf);
    }

    [Fact]
    public void RecordKeepsWhatTheFileLeavesOut()
    {
        Holder holder = Read("""{ "components": [ { "type": "Holder", "Limits": { "Low": 2 } } ] }""").GetComponent<Holder>()!;
        Assert.Equal((2, 9, "both"), (holder.Limits.Low, holder.Limits.High, holder.Limits.Name));
        Assert.Equal((1, 9), (new Holder().Limits.Low, new Holder().Limits.High));
    }

    [Fact]
    public void NullLeavesMembersAloneThatCannotBeNone()
    {
        Holder holder = Read("""{ "components": [ { "type": "Holder", "Entries": null } ] }""").GetComponent<Holder>()!;
        Assert.Empty(holder.Entries);
        Assert.Null(Read("""{ "components": [ { "type": "Holder", "Curve": null } ] }""").GetComponent<Holder>()!.Curve);
    }

    [Fact]
    public void OlderFilesMayUseOtherNamesAndHoldValuesOfTheRun()
    {
        GameObject read = Read("""{ "components": [ { "type": "ScrollRect", "m_MovementType": 2 }, { "type": "DollyCart", "Position": 3, "Speed": 4 } ] }""");
        Assert.Equal(ScrollMovement.Clamped, read.GetComponent<ScrollRect>()!.Movement);
        DollyCart cart = read.GetComponent<DollyCart>()!;
        Assert.Equal((0f, 4f), (cart.Position, cart.Speed));
    }

    [Fact]
    public void ComponentThatAnotherBroughtAlongIsTheOneThatTheFileDescribes()
    {
        GameObject template = Read("""{ "components": [ { "type": "ParticleSystem" }, { "type": "ParticleRenderer", "SortingOrder": 3 }, { "type": "Holder" }, { "type": "Holder" } ] }""");
        foreach (GameObject made in new[] { template, template.Clone() })
        {
            Assert.Equal(3, Assert.Single(made.GetComponents<Engine.Particles.ParticleRenderer>()).SortingOrder);
            Assert.Equal(2, made.GetComponents<Holder>().Length);
        }
    }

    [Fact]
    public void TextIdIsAValueWhereTheClassHasOne()
    {
        GameObject template = Read("""
            { "components": [ { "type": "Named", "id": "mei" }, { "type": "Named", "id": "mei" }, { "type": "Holder", "id": "mei", "Body": "#mei" } ] }
            """);
        Assert.All(template.GetComponents<Named>(), named => Assert.Equal("mei", named.id));
        Assert.Same(template.Transform, template.GetComponent<Holder>()!.Body);
    }

    [Fact]
    public void MembersCanHaveTheNamesOfTheFormat()
    {
        GameObject template = Read("""{ "components": [ { "class": "Kinded", "type": 3, "id": "World" }, { "type": "Kinded", "id": 1 } ] }""");
        Assert.Equal([(3, Space.World), (7, (Space)1)], template.GetComponents<Kinded>().Select(kinded => (kinded.type, kinded.id)));
    }

    [Fact]
    public void TemplateBuildsOnAnotherAndReachesItsParts()
    {
        GameObject lamp = Read("""
            {
              "name": "lamp", "position": [0, 2, 0],
              "components": [ { "type": "Holder", "Number": 1, "Tint": "#00ff00" } ],
              "children": [ { "name": "pole", "children": [ { "name": "bulb", "components": [ { "type": "Holder", "Number": 5, "Target": "#/pole" } ] } ] } ]
            }
            """);
        GameObject lantern = Read("""
            {
              "parts": {
                "pole/bulb": { "name": "flame", "components": [ { "type": "Holder", "id": "light", "Number": 6 } ], "children": [ { "name": "moth" } ] }
              },
              "components": [ { "type": "Holder", "Number": 2, "Body": "#/pole/flame/moth" }, { "type": "Holder", "Target": "#light" } ],
              "base": "lamp.template.json", "name": "lantern"
            }
            """, lamp);
        GameObject made = lantern.Clone();
        Holder[] holders = made.GetComponentsInChildren<Holder>();
        Assert.Equal([2, 0, 6], holders.Select(holder => holder.Number));
        Assert.Equal(("lantern", new Vector3(0f, 2f, 0f), new Color(0f, 1f, 0f)), (made.Name, made.Transform.Position, holders[0].Tint));
        Assert.Same(made.Transform.Find("pole/flame/moth"), holders[0].Body);
        Assert.Same(holders[2].GameObject, holders[1].Target);
        Assert.Same(made.Transform.Find("pole")!.GameObject, holders[2].Target);
        Assert.Equal([1, 5], lamp.Clone().GetComponentsInChildren<Holder>().Select(holder => holder.Number)); // the base stays as it was

        foreach ((string wrong, string location) in new[]
        {
            ("""{ "base": "none" }""", ".base"),
            ("""{ "base": "lamp", "parts": { "pole/bult": { } } }""", "pole/bult"),
            ("""{ "base": "lamp", "components": [ { "type": "Holder", "Body": "#/bulb" } ] }""", "/bulb"),
        })
            Assert.Contains(location, Assert.Throws<InvalidDataException>(() => Read(wrong, wrong.Contains("none") ? null : lamp)).Message);
    }

    [Fact]
    public void TemplateSaysWhichShaderItsMaterialsTake()
    {
        Material shared = new(Shader.Find("Engine/Lit")!) { Color = Color.Red };
        GameObject model = GameObject.CreateTemplate("model", activeSelf: true);
        foreach (string part in (string[])["body", "eye", "badge"])
        {
            GameObject made = GameObject.CreateTemplate(part, activeSelf: true);
            ((MeshRenderer)made.AttachNew(typeof(MeshRenderer))).SharedMaterials = [shared, null];
            model.Transform.AdoptBuilt(made.Transform);
        }
        GameObject person = Read("""{ "parts": { "eye": { "shader": "Engine/UnlitTransparent" } }, "shader": "Engine/Unlit", "base": "model" }""", model);
        Material?[] materials = [.. person.GetComponentsInChildren<MeshRenderer>(includeInactive: true).Select(renderer => renderer.SharedMaterial)];
        Assert.Equal(["Engine/Unlit", "Engine/UnlitTransparent", "Engine/Unlit"], materials.Select(material => material!.Shader.Name));
        Assert.Same(materials[0], materials[2]); // one material for all, as before
        Assert.All(materials, material => Assert.Equal(Color.Red, material!.Color));
        Assert.Equal("Engine/Lit", shared.Shader.Name);
        Assert.Contains(".shader", Assert.Throws<InvalidDataException>(() => Read("""{ "shader": "Engine/Nothing" }""")).Message);
    }

    [Theory]
    [InlineData("{ \"name\": \"a\",\n \"children\": [ ", "line 2")]
    [InlineData("{ \"nam\": \"a\" }", "nam")]
    [InlineData("{ \"components\": [ { \"type\": \"Nothing\" } ] }", "Nothing")]
    [InlineData("{ \"components\": [ { \"type\": \"Holder\", \"Numbr\": 1 } ] }", "components[0].Numbr")]
    [InlineData("{ \"components\": [ { \"type\": \"Holder\", \"Number\": \"x\" } ] }", "components[0].Number")]
    [InlineData("{ \"components\": [ { \"type\": \"Holder\", \"Target\": \"#x\" } ] }", "\"x\"")]
    [InlineData("{ \"components\": [ { \"type\": \"Holder\", \"Share\": 2 } ] }", "components[0].Share")]
    [InlineData("{ \"components\": [ { \"type\": \"Holder\", \"Kind\": 99 } ] }", "components[0].Kind")]
    [InlineData("{ \"components\": [ { \"type\": \"Holder\", \"Curve\": [ [ 0 ] ] } ] }", "components[0].Curve")]
    [InlineData("{ \"children\": [ { \"name\": \"hat\", \"children\": 5 } ] }", "children[hat].children")]
    [InlineData("[ 1, 2 ]", "object")]
    public void DamagedFileIsRefusedWithItsNameAndPlace(string text, string location)
    {
        InvalidDataException error = Assert.Throws<InvalidDataException>(() => Read(text));
        Assert.Contains("test.json", error.Message);
        Assert.Contains(location, error.Message);
    }

    private static GameObject Read(string text, GameObject? asset = null)
        => SceneFile.Read(Encoding.UTF8.GetBytes(text), "test.json", (_, _) => asset)[0];

    public sealed class Kinded : ScriptComponent
    {
        public int type = 7;
        public Space id;
    }

    public sealed class Holder : ScriptComponent
    {
        public int Number;
        public Color Tint;
        public Space Kind;
        public GameObject? Target;
        public Transform? Body;
        public List<Entry> Entries = [];
        public AnimationCurve? Curve;
        public Range Limits = new() { Low = 1, High = 9, Name = "both" };

        [Saved]
        private int _secret = 0;

        public int Secret => _secret;

        [Saved]
        public int Share
        {
            get;
            set => field = value < 2 ? value : throw new ArgumentOutOfRangeException(nameof(value));
        }

        public int NumberAtCreation { get; private set; }

        public override void OnCreate() => NumberAtCreation = Number;
    }

    public struct Range
    {
        public int Low, High;
        public string Name;
    }

    public sealed class Named : ScriptComponent
    {
        public string id = "";
    }

    public sealed class Entry
    {
        public string Text = "";
        public GameObject? Where;
    }
}
