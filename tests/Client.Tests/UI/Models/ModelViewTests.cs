/*
 * Checks the views that put 3D characters into interface panels: where camera and light stand,
 * which part of the screen the picture takes, how a character turns, and what becomes of it when a
 * panel is hidden, covered, cloned or destroyed. Views are built through Show<T> below a panel
 * from MakePanel, or from a JSON layout where a private setting is needed. The tests then set
 * properties and run frames on the shared _panel before they read the camera, light or model.
 * Expected positions are relative to the view's own stage root, except for three characters, whose
 * places are checked in world coordinates.
 */
using Client.Core;
using Client.Lua;
using Client.UI;
using Client.UI.Models;
using Engine.Collisions;
using Engine.Rendering.Lighting;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Client.Tests.UI.Models;

public sealed class ModelViewTests : IDisposable
{
    /// <summary>
    /// Field initialisers run in textual order, so this must stay above _screen, which is attached
    /// to the GUI root as soon as it is made.
    /// </summary>
    private readonly ScriptedPanel _panel = new();
    private readonly GameObject _screen = MakePanel("panel", GUIRoot.GetEUIRootObj(), order: 0);

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void CharacterIsFramedAndLitFromTheViewersSide()
    {
        // The two kinds of view are shown together because they look along different axes: the
        // first camera stands 2.5 in front of its root on z and 1 above it, the second 3.732 away
        // on x.
        EUIModel first = Show<EUIModel>();
        EUIModel2 second = Show<EUIModel2>();
        _panel.Frames();
        AssertClose(new(0f, 1f, 2.5f), first.modelCamera!.Transform.Position - first.camModelRoot!.Position);
        AssertClose(new(3.732f, 0f, 0f), second.modelCamera!.Transform.Position - second.camModelRoot!.Position);
        GameObject model = new("model", typeof(EUIModelAdapter));
        second.model = model.Transform;
        _panel.Frames();
        AssertClose(second.modelCamera.Transform.Forward, -model.Transform.Forward); // it looks at the viewer
        // Assert.Single demands one light for both views. The light must therefore suit both
        // cameras at once: for unit vectors a dot product above 0.5 means less than 60 degrees
        // between light and view direction.
        Vector3 light = Assert.Single(GameObject.FindAll<Light>()).Transform.Forward;
        Assert.True(Vector3.Dot(light, first.modelCamera.Transform.Forward) > 0.5f);
        Assert.True(Vector3.Dot(light, second.modelCamera.Transform.Forward) > 0.5f);
    }

    [Fact]
    public void ThreeCharactersLookAtTheViewerAndAreLitFromThere()
    {
        // _3pos is a private field, so it is given through the layout, which sets it while the
        // component is loaded.
        GameObject view = _panel.Show("""{ "name": "view", "components": [{ "type": "RectTransform" }, { "type": "EUIModel", "_3pos": true }] }""");
        EUIModel shown = view.GetComponent<EUIModel>()!;
        GameObject model = new("model");
        shown.modelLeft = model.Transform;
        // The light is read from inside the camera's own render callback, so the check holds for
        // the moment of drawing and not just for the state left after the frame.
        LightProbe probe = shown.modelCamera!.GameObject.AddComponent<LightProbe>();
        _panel.Frames();
        // Below -0.5 the character and the camera face each other to within 60 degrees, which
        // allows a figure at the side to be turned a little.
        Assert.True(Vector3.Dot(model.Transform.Forward, shown.modelCamera.Transform.Forward) < -0.5f);
        Assert.True(Vector3.Dot(probe.Light, shown.modelCamera.Transform.Forward) > 0.5f);
    }

    [Fact]
    public void PictureCoversTheElementAndTakesAllLayersOfTheCharacter()
    {
        EUIModel view = Show<EUIModel>();
        // On a screen of 1920 x 1080 a centre 480 right of the middle and a width of 960 cover x
        // from 960 to 1920. That is the right half, hence a viewport that starts at 0.5 and is 0.5
        // wide.
        view.RectTransform.AnchoredPosition = new(480f, 0f);
        view.RectTransform.SizeDelta = new(960f, 1080f);
        GameObject model = new("model"), hand = new("hand");
        // The hand is only a child of the model; its layer shows that the change of layer goes
        // down the hierarchy and doesn't stop at the root.
        hand.Transform.SetParent(model.Transform);
        view.model = model.Transform;
        _panel.Frames(2);
        Rect shown = view.modelCamera!.Viewport;
        // Rounding to four places keeps float noise out of the exact comparison.
        Assert.Equal([0.5f, 0f, 0.5f, 1f], new[] { shown.X, shown.Y, shown.Width, shown.Height }.Select(part => MathF.Round(part, 4)));
        Assert.Equal(GameLayers.UIModel1, hand.Layer);
    }

    [Fact]
    public void ViewOfTheWholeScreenHasTheWholeViewport()
    {
        // Anchors from zero to one with no extra size stretch the view over its parent, so its
        // size comes from the panel, which is set to 1920 x 1080 below. The comparison is exact: a
        // viewport even slightly off the full rectangle fails.
        EUIModel view = Show<EUIModel>();
        (view.RectTransform.AnchorMin, view.RectTransform.AnchorMax, view.RectTransform.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        (_screen.Transform as RectTransform)!.SizeDelta = new(1920f, 1080f);
        _panel.Frames();
        Assert.Equal(new(0f, 0f, 1f, 1f), view.modelCamera!.Viewport);
    }

    [Fact]
    public void NoTwoViewsShareAStage()
    {
        // The oldest view lives through the whole loop, so a place that is given out again must
        // never be the one it still holds.
        EUIModel2 oldest = Show<EUIModel2>();
        for (int i = 0; i < 120; i++)
        {
            EUIModel2 passing = Show<EUIModel2>(), next = Show<EUIModel2>();
            Assert.Equal(3, new[] { oldest, passing, next }.Select(view => view.camModelRoot!.Position).Distinct().Count());
            // Both newer views go in each round, and the frame lets their destruction take effect.
            // After 120 rounds 240 views have come and gone, so stages that were only ever placed
            // further along would soon run past the limit below.
            passing.GameObject.Destroy();
            next.GameObject.Destroy();
            _panel.Frames();
        }
        Assert.True(Show<EUIModel2>().camModelRoot!.Position.Length() < 2000f); // further out, bodies would tremble
    }

    [Theory, InlineData(false), InlineData(true)]
    public void HiddenItDrawsNothingAndItsCharacterGoesOn(bool onTexture)
    {
        // The switch is static and is set in both cases, before the view is created, so that the
        // result doesn't depend on which case ran earlier.
        EUIModel2.renderTextureSwitch = onTexture ? 1 : 0;
        EUIModel2 view = Show<EUIModel2>();
        GameObject model = new("model");
        model.AddComponent<EUIModelAdapter>().prefabs = [new()];
        view.model = model.Transform;
        // A turn is under way when the panel is hidden, so hiding is tried on a character that is
        // busy.
        view.RotateYToTarget(0f, 90f);
        _panel.Frames(2);
        Camera camera = view.modelCamera!;
        // The camera draws in both cases; only with the switch on does it draw into a texture.
        Assert.Equal((true, onTexture), (camera.IsActiveAndEnabled, camera.TargetTexture is not null));

        _screen.SetActive(false);
        _panel.Frames();
        // Hiding stops the camera and gives up its texture, but the model stays active because it
        // isn't switched off with the panel.
        Assert.Equal((false, true, false), (camera.IsActiveAndEnabled, model.ActiveInHierarchy, camera.TargetTexture is not null));
        _screen.SetActive(true);
        // The view is cloned after it has built its stage, so the copy starts with whatever the
        // first one had added to itself. It must get a camera of its own and end up with one
        // picture child on a texture, or none without, not with a second one beside the copied
        // one.
        GameObject clone = view.GameObject.Clone(_screen.Transform);
        _panel.Frames();
        Assert.True(model.ActiveInHierarchy);
        Assert.NotSame(camera, clone.GetComponent<EUIModel2>()!.modelCamera);
        Assert.Equal(onTexture ? 1 : 0, clone.Transform.ChildCount);
        Assert.Equal(onTexture, clone.GetComponentInChildren<RawImage>()?.Texture is not null);

        // The view owns its model and camera, and both go with it. The clone's camera must
        // survive, which would fail if the two shared a stage.
        view.GameObject.Destroy();
        _panel.Frames(2);
        Assert.False(model.Exists() || camera.Exists());
        Assert.True(clone.GetComponent<EUIModel2>()!.modelCamera.Exists());
    }

    [Theory]
    [InlineData(0f, 270f, -90f)]
    [InlineData(0f, -270f, 90f)]
    [InlineData(0f, 90f, 90f)]
    [InlineData(0f, 360f, 0f)]
    [InlineData(350f, 10f, 370f)]
    public void CharacterTurnsTheShorterWayRound(float from, float target, float end)
    {
        // From 0 to 270 the short way is -90, and from 350 to 10 it is +20. The yaw ends at 370
        // there and isn't wrapped back to 10, so callers may see angles outside 0 to 360.
        EUIModel2 view = Show<EUIModel2>();
        view.camYaw = from;
        view.RotateYToTarget(target, 90f);
        bool isTurning = from != end;
        // A drag is ignored during a turn. Where there is nothing to turn, as from 0 to 360, it
        // acts at once: a delta of 15 takes the yaw from 0 to -15.
        view.OnDrag(new(null) { Delta = new(15f, 0f) });
        Assert.Equal(isTurning ? from : from - 15f, view.camYaw);
        if (!isTurning)
            return;
        // A quarter turn at speed 90 is given 49 frames of 0.02 s, 0.98 s, and must have moved by
        // then; two more frames make 1.02 s, by which it must have arrived.
        _panel.Frames(49, 0.02f);
        Assert.NotEqual(from, view.camYaw);
        _panel.Frames(2, 0.02f);
        Assert.Equal(end, view.camYaw, 3);

        // A new turn is started only to be overridden: with speed 0 the yaw jumps to its target,
        // and the frames after it prove that the earlier turn was dropped.
        view.RotateYToTarget(end + 90f, 90f);
        view.RotateYToTarget(from, 0f); // at once: no turn goes on
        _panel.Frames(2);
        Assert.Equal(from, view.camYaw);
    }

    [Theory]
    [InlineData(5, 1, false, "low")]
    [InlineData(5, 0, true, "high")]
    [InlineData(5, 5, false, "low")]
    [InlineData(1, 5, false, "high")]
    public void OnlyTheTopmostPanelShowsItsCharacters(int lowOrder, int highOrder, bool isUpperCanvas, string seen)
    {
        // On the same canvas the higher sorting order wins, and with 5 against 5 the panel that
        // was there first keeps its characters. The upper canvas wins even with order 0 against 5.
        GameObject low = MakePanel("low", GUIRoot.GetEUIRootObj(), lowOrder);
        GameObject high = MakePanel("high", isUpperCanvas ? GUIRoot.GetEUIRootObj1() : GUIRoot.GetEUIRootObj(), highOrder);
        EUIModel2 lowView = Show<EUIModel2>(low), highView = Show<EUIModel2>(high);
        // A view takes part in the covering only after this call.
        lowView.Regist2ModelLayer();
        highView.Regist2ModelLayer();
        if (isUpperCanvas)
            high.AddComponent<EUIModelLayer>(); // a panel there covers the others, though its own views join no layer
        Assert.Equal(seen == "low", lowView.Enabled);
        // The view below comes back in the same call that hides the upper panel, since no frame is
        // run in between; destruction is given two frames.
        high.SetActive(false);
        Assert.True(lowView.Enabled);
        high.SetActive(true);
        Assert.Equal(seen == "low", lowView.Enabled);
        high.Destroy();
        _panel.Frames(2);
        Assert.True(lowView.Enabled);
    }

    [Fact]
    public void ScriptsHearWhichPartWasTouched()
    {
        EUIModel view = Show<EUIModel>();
        view.RectTransform.SizeDelta = new(1920f, 1080f);
        GameObject model = new("model");
        // The camera stands on the positive z side, so the sleeve at 1.2 is nearest, then the foot
        // at 0.8, then the head at 0. The foot is expected: the sleeve, whose name lacks "ui_", is
        // passed over, and of the other two the nearer one counts.
        foreach ((string name, float distance) in (ReadOnlySpan<(string, float)>)[("ui_head", 0f), ("ui_foot", 0.8f), ("sleeve", 1.2f)])
        {
            GameObject part = new(name);
            part.AddComponent<BoxCollider>().Size = new(1f, 1f, 0.1f);
            part.Transform.SetParent(model.Transform);
            part.Transform.Position = new(0f, 1f, distance);
        }
        view.model = model.Transform;
        // The pointer rests in the middle of the view, where the three boxes lie one behind the
        // other.
        _panel.MoveTo(0f, 0f);
        _panel.Frames(2);
        // The view reports the touched part by calling this global function with the part's name,
        // so it must exist before the click.
        _panel.Scripts.Run("function GlobleClickUIModel(part) note(part) end");
        LuaHelper.PushObject(_panel.Scripts.L, view);
        LuaNativeApi.SetGlobal(_panel.Scripts.L, "view");
        _panel.Scripts.Run("view:ClickUIModel()");
        Assert.Equal("ui_foot", _panel.Heard);
    }

    [Fact]
    public void ThreeCharactersStandBesideEachOther()
    {
        GameObject element = new("view", typeof(RectTransform));
        // The element is inactive while the component is added, so the private _3pos can be set by
        // reflection before the component wakes up and builds its stage.
        element.SetActive(false);
        element.Transform.SetParent(_screen.Transform, keepWorldPlacement: false);
        EUIModel view = element.AddComponent<EUIModel>();
        typeof(EUIModel).GetField("_3pos", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.SetValue(view, true);
        view.modelLeft = new GameObject("left").Transform; // scripts needn't wait until the panel is seen
        // The right model is set after the view was shown once and hidden again, the left one
        // before it was ever shown. Both must end up in place.
        element.SetActive(true);
        element.SetActive(false);
        view.modelRight = new GameObject("right").Transform;
        element.SetActive(true);
        _panel.Frames();
        // With three places the camera stays at the world's origin and the models stand 6 in front
        // of it, 0.9 to either side.
        AssertClose(new(-0.9f, -1.35f, 6f), view.modelLeft.Position);
        AssertClose(new(0.9f, -1.35f, 6f), view.modelRight.Position);
        AssertClose(Vector3.Zero, view.modelCamera!.Transform.Position);
    }

    private static GameObject MakePanel(string name, GameObject canvas, int order)
    {
        GameObject panel = new(name, typeof(RectTransform));
        panel.Transform.SetParent(canvas.Transform, keepWorldPlacement: false);
        panel.AddComponent<Canvas>().SortingOrder = order;
        return panel;
    }

    /// <summary>
    /// The parent is active, so the component wakes up inside AddComponent. Its camera and stage
    /// root can be read straight from the result, as some tests do without running a frame.
    /// </summary>
    private T Show<T>(GameObject? panel = null) where T : ModelView<T>
    {
        GameObject element = new("view", typeof(RectTransform));
        element.Transform.SetParent((panel ?? _screen).Transform, keepWorldPlacement: false);
        return element.AddComponent<T>();
    }

    private static void AssertClose(Vector3 expected, Vector3 actual)
        => Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{expected} and not {actual} was expected");

    /// <summary>Notes where the light shines while its camera draws.</summary>
    private sealed class LightProbe : ScriptComponent
    {
        /// <summary>
        /// Stays zero if the camera never draws; the dot product is then 0 and the test fails
        /// instead of passing unnoticed.
        /// </summary>
        public Vector3 Light { get; private set; }

        public override void OnBeforeRender() => Light = Assert.Single(GameObject.FindAll<Light>()).Transform.Forward;
    }
}
