/*
 * Checks that the scene stays consistent when callbacks change it in the middle of creation,
 * switching, destruction or a routine. Most tests attach Hooks, which notes the calls it gets and
 * then runs an action the test has supplied. Others use Seeker, which looks for another object
 * while it is created, or Addressee, which notes the message that reached it. Frames are run by
 * hand, so a test can look at the state between a request and the frame that completes it.
 */
using System.Collections;
using Engine.Scene.Saving;

namespace Engine.Tests.Scene;

/// <summary>Callbacks may destroy, move and switch whatever they like, themselves included.</summary>
public sealed class CallbackTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void CreationFindsTheWholeTree()
    {
        GameObject parent = Inactive("parent", out Hooks hooks);
        Hooks below = ChildOf(parent).AddComponent<Hooks>();
        Hooks? found = null;
        bool wasCreated = false;
        hooks.AtCreate = () =>
        {
            found = hooks.GameObject.GetComponentsInChildren<Hooks>()[^1];
            // A component joins the child while the tree is still being switched on, so the list
            // of those to create changes under way.
            found.GameObject.AddComponent<Hooks>().AtDestroy = () => { };
            below.Enabled = false; // must not bring its creation forward
            // If switching below off had created it early, its calls would no longer be empty
            // here.
            wasCreated = below.Calls.Count > 0;
            below.Enabled = true;
        };
        parent.SetActive(true);
        Assert.Same(below, found);
        Assert.False(wasCreated);
        // Though below was switched off and on by its parent's callback, it is created and enabled
        // once.
        Assert.Equal(["create", "enable"], below.Calls);
    }

    [Fact]
    public void SceneObjectsFindEachOtherWhileTheyAreCreated()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(
            Path.Combine(folder, "pair.scene.json"),
            """{ "objects": [ { "name": "first", "components": [ { "type": "Seeker" } ] }, { "name": "second" } ] }""");
        // The scene names the component by its type, so the type has to be known before the scene
        // loads.
        ComponentTypes.Add(typeof(Seeker).Assembly);
        Engine.Assets.BuiltInResources.Mount(folder);
        _world.LoadSceneNow("pair");
        // "second" comes after "first" in the file, so it can be found from OnCreate just if the
        // objects are made before the components are created.
        Assert.Equal("second", GameObject.FindAny<Seeker>()!.Found?.Name);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void ComponentThatRemovesItselfHidesNoneFromTheSwitch()
    {
        GameObject owner = new("owner");
        Hooks first = owner.AddComponent<Hooks>(), second = owner.AddComponent<Hooks>();
        // The first component leaves the owner's list while that list is being switched off. A
        // walk by plain index would then step over the second.
        first.AtDisable = first.DestroyNow;
        owner.SetActive(false);
        Assert.False(second.IsActiveAndEnabled);
    }

    [Fact]
    public void ChildThatLeavesWhileItsParentIsSwitchedOffIsSwitchedOffToo()
    {
        GameObject parent = new("parent");
        Hooks hooks = parent.AddComponent<Hooks>(), child = ChildOf(parent).AddComponent<Hooks>();
        hooks.AtDisable = () =>
        {
            // The child turns off its own switch and then leaves the parent, so a walk down the
            // parent's tree no longer meets it. It must have been disabled all the same.
            child.GameObject.SetActive(false);
            child.Transform.SetParent(null);
        };
        parent.SetActive(false);
        Assert.False(child.IsActiveAndEnabled);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void DestructionAskedForDuringItselfHappensOnce(bool fromChild)
    {
        GameObject owner = new("owner");
        Hooks hooks = (fromChild ? ChildOf(owner) : owner).AddComponent<Hooks>();
        // Destroying a part disables it first, and that callback asks for the end of the whole
        // owner. The inner request thus overtakes the outer one, which then finds its work done.
        hooks.AtDisable = owner.DestroyNow;
        hooks.AtDestroy = () =>
        {
            hooks.Enabled = false;
            // Switching on again during OnDestroy must not bring a second "enable", as the list of
            // calls below shows.
            hooks.Enabled = true;
            owner.DestroyNow();
        };
        if (fromChild)
            hooks.GameObject.DestroyNow();
        else
            hooks.DestroyNow();
        Assert.Equal(["create", "enable", "disable", "destroy"], hooks.Calls);
        Assert.False(owner.Exists());
        _world.RunFrame(0f);
        Assert.Null(GameObject.Find("owner"));
    }

    [Fact]
    public void DestroyedThingsAreNeitherFoundNorCopiedNorStarted()
    {
        GameObject parent = new("parent");
        GameObject old = ChildOf(parent);
        Hooks hooks = old.AddComponent<Hooks>();
        // Destroy takes effect for searches and copies at once, though the object itself lasts
        // until the frame is run.
        old.Destroy();
        Assert.Null(parent.GetComponentInChildren<Hooks>(includeInactive: true));
        Assert.Null(GameObject.FindAny<Hooks>());
        Assert.Empty(GameObject.FindAll<Hooks>());
        Assert.Equal(0, parent.Clone().Transform.ChildCount);
        Assert.Same(hooks, old.GetComponentInChildren<Hooks>()); // it stays whole itself
        GameObject made = ChildOf(parent);
        // Old and new child have the same name, so the search must pass over the one that is on
        // its way out.
        Assert.Same(made.Transform, parent.Transform.Find("child"));
        // A component added to an object already marked goes with it in the next frame.
        Hooks late = old.AddComponent<Hooks>();
        _world.RunFrame(0f);
        Assert.False(late.Exists());
        // OnStart waits for a frame, and by then the object is gone.
        Assert.DoesNotContain("start", hooks.Calls);
    }

    /// <summary>
    /// The value picks the overload: null takes Tell() and "a" takes Tell(string). Stop fills in
    /// its default, and 2.0 is converted to the int that Count wants. A text that doesn't fit Count
    /// is dropped without an error, and OnDisable can't be called by message though it is public.
    /// </summary>
    [Theory]
    [InlineData("Tell", null, "Tell")]
    [InlineData("Tell", "a", "Tell a")]
    [InlineData("Stop", null, "Stop True")]
    [InlineData("Count", 2.0, "Count 2")]
    [InlineData("Count", "a", "")]
    [InlineData("OnDisable", null, "")]
    public void MessageReachesTheMethodThatCanTakeIt(string method, object? value, string call)
    {
        Addressee addressee = new GameObject("owner").AddComponent<Addressee>();
        addressee.GameObject.SendMessage(method, value);
        Assert.Equal(call, addressee.Heard);
    }

    [Fact]
    public void TreeThatIsTooDeepIsRefusedAndWhatFitsWorks()
    {
        GameObject top = new("top");
        Transform deepest = top.Transform;
        // The loop is meant to fail before its end. As deepest is set after SetParent, it then
        // still names the last object that was accepted.
        Assert.Throws<ArgumentException>(() =>
        {
            for (int level = 0; level < 40_000; level++)
            {
                GameObject below = new("below");
                below.Transform.SetParent(deepest);
                deepest = below.Transform;
            }
        });
        // A copy of the tree below its own deepest object would be about twice as deep as the
        // limit allows.
        Assert.Throws<ArgumentException>(() => top.Clone(deepest));
        GameObject copy = top.Clone();
        // Switching, like copying and destroying, has to get through the full depth without
        // running out of stack.
        copy.SetActive(false);
        copy.SetActive(true);
        Assert.Equal(top.GetComponentsInChildren<Transform>().Length, copy.GetComponentsInChildren<Transform>().Length);
        copy.Destroy();
        top.DestroyNow();
        _world.RunFrame(0f);
        Assert.False(deepest.Exists());
    }

    [Fact]
    public void TransformCannotBeTakenFromItsObject()
    {
        GameObject owner = new("owner");
        Assert.Throws<InvalidOperationException>(owner.Transform.Destroy);
        Assert.Throws<InvalidOperationException>(owner.Transform.DestroyNow);
        Assert.True(owner.Transform.Exists());
    }

    [Fact]
    public void RoutineThatStopsItselfInAnInnerPartStaysStopped()
    {
        Hooks hooks = new GameObject("owner").AddComponent<Hooks>();
        Routine? routine = null;
        bool wentOn = false;

        IEnumerator Inner()
        {
            // The first step runs inside StartRoutine, before routine is assigned. This pause puts
            // off Stop until a frame, when the variable is set.
            yield return null;
            routine!.Stop();
        }

        IEnumerator Outer()
        {
            yield return Inner();
            wentOn = true;
        }

        routine = hooks.StartRoutine(Outer());
        _world.RunFrame(0f);
        // The second frame gives Outer the chance to go on, as it would if Inner had merely ended.
        _world.RunFrame(0f);
        Assert.True(routine.IsDone);
        Assert.False(wentOn);
    }

    [Fact]
    public void RoutineEndsWhenItsFirstStepSwitchesItsObjectOff()
    {
        Hooks hooks = new GameObject("owner").AddComponent<Hooks>();
        bool wentOn = false;

        IEnumerator Steps()
        {
            hooks.GameObject.SetActive(false);
            yield return null;
            wentOn = true;
        }

        // The first step has already switched the object off when StartRoutine returns, so the
        // routine comes back finished.
        Assert.True(hooks.StartRoutine(Steps()).IsDone);
        _world.RunFrame(0f);
        Assert.False(wentOn);
        hooks.DestroyNow();
        Assert.Throws<DestroyedObjectException>(() => hooks.StartRoutine(Steps()));
    }

    [Fact]
    public void WorldEndsThoughDestroyedObjectsMakeNewOnes()
    {
        // Each destroyed object leaves a new one with the same callback, so the chain has no end
        // of its own. The test passes if Dispose returns.
        static void Add() => new GameObject("again").AddComponent<Hooks>().AtDestroy = Add;
        Add();
        _world.Dispose();
    }

    private static GameObject Inactive(string name, out Hooks hooks)
    {
        GameObject made = new(name);
        // The object is off before it gets its component, so OnCreate waits until the test has set
        // its actions and switches it on.
        made.SetActive(false);
        hooks = made.AddComponent<Hooks>();
        return made;
    }

    private static GameObject ChildOf(GameObject parent)
    {
        GameObject child = new("child");
        child.Transform.SetParent(parent.Transform);
        return child;
    }

    private sealed class Addressee : ScriptComponent
    {
        public string Heard { get; private set; } = "";

        public override void OnDisable() => Heard = "OnDisable";

        public void Tell() => Heard = "Tell";

        public void Tell(string text) => Heard = $"Tell {text}";

        public void Stop(bool withChildren = true) => Heard = $"Stop {withChildren}";

        public void Count(int number) => Heard = $"Count {number}";
    }

    private sealed class Seeker : ScriptComponent
    {
        [NotSaved]
        public GameObject? Found;

        public override void OnCreate() => Found = GameObject.Find("second");
    }

    private sealed class Hooks : ScriptComponent
    {
        /// <summary>
        /// The attribute holds for all three fields, as they share one declaration.
        /// </summary>
        [NotSaved]
        public Action? AtCreate, AtDisable, AtDestroy;

        public List<string> Calls { get; } = [];

        public override void OnCreate() => Note("create", AtCreate);

        public override void OnEnable() => Note("enable", null);

        public override void OnStart() => Note("start", null);

        public override void OnDisable() => Note("disable", AtDisable);

        public override void OnDestroy() => Note("destroy", AtDestroy);

        private void Note(string call, Action? then)
        {
            // The call is noted before the action runs, so calls that the action sets off come
            // later in the list: "disable" stands before the "destroy" it causes.
            Calls.Add(call);
            then?.Invoke();
        }
    }
}
