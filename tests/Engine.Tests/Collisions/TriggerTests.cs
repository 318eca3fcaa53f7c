/*
 * Checks when trigger volumes report that something enters or leaves. Box creates a collider
 * together with a Listener, whose list records the messages in order, and Step advances the world
 * by one fixed step. Tests change positions, switches or layers between steps and then compare the
 * whole list, so missing, repeated and misplaced messages all fail.
 */
using Engine.Collisions;

namespace Engine.Tests.Collisions;

public sealed class TriggerTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BothSidesHearWhenSomethingMovedByCodeEntersAndLeaves(bool visitorIsTrigger)
    {
        (BoxCollider zone, Listener atZone) = Box("zone", Vector3.Zero);
        (BoxCollider visitor, Listener atVisitor) = Box("visitor", new(10f, 0f, 0f));
        zone.IsTrigger = true;
        visitor.IsTrigger = visitorIsTrigger;
        // The visitor must first be known outside the zone, so that its later move counts as
        // entering.
        Step();
        visitor.Transform.Position = new(0.5f, 0f, 0f);
        Step();
        // A second step inside the zone must not repeat the message.
        Step();
        Assert.Equal(["enter visitor"], atZone.Heard);
        Assert.Equal(["enter zone"], atVisitor.Heard);
        visitor.Transform.Position = new(5f, 0f, 0f);
        Step();
        Assert.Equal(["enter visitor", "exit visitor"], atZone.Heard);
        Assert.Equal(["enter zone", "exit zone"], atVisitor.Heard);
    }

    /// <summary>
    /// Both boxes are there from the first step, have no body and never move, so their overlap is
    /// not an event.
    /// </summary>
    [Fact]
    public void SceneryDoesNotSetOffTheVolumesItStandsIn()
    {
        (BoxCollider zone, Listener atZone) = Box("zone", Vector3.Zero);
        zone.IsTrigger = true;
        Box("wall", new(0.2f, 0f, 0f));
        Step();
        Step();
        Assert.Empty(atZone.Heard);
    }

    [Fact]
    public void WhoeverAppearsInAVolumeEntersItAtOnce()
    {
        (BoxCollider zone, Listener atZone) = Box("zone", Vector3.Zero);
        zone.IsTrigger = true;
        // This step makes the zone part of the settled world. What is created afterwards counts as
        // arriving, except for the wall, which is marked static.
        Step();
        Box("visitor", new(0.2f, 0f, 0f));
        (BoxCollider wall, _) = Box("wall", new(-0.2f, 0f, 0f));
        wall.GameObject.IsStatic = true;
        Step();
        Step();
        Assert.Equal(["enter visitor"], atZone.Heard);
    }

    [Fact]
    public void SwitchedOffVolumeLetsGoAndTakesHoldAgain()
    {
        (BoxCollider zone, Listener atZone) = Box("zone", Vector3.Zero);
        zone.IsTrigger = true;
        (BoxCollider visitor, _) = Box("visitor", Vector3.Zero);
        // The body makes the visitor count from the first step, although it is created inside the
        // zone and never moves.
        visitor.GameObject.AddComponent<RigidBody>().IsKinematic = true;
        Step();
        zone.Enabled = false;
        Step();
        Step();
        Assert.Equal(["enter visitor", "exit visitor"], atZone.Heard);
        // Switching the zone on again reports the visitor as a new arrival, though it stayed in
        // place.
        zone.Enabled = true;
        Step();
        Assert.Equal(["enter visitor", "exit visitor", "enter visitor"], atZone.Heard);
        visitor.GameObject.Destroy(); // nothing is left that could be told about
        Step();
        Step();
        // Still three messages: a destroyed visitor causes no exit.
        Assert.Equal(3, atZone.Heard.Count);
    }

    [Fact]
    public void PartOfABodyMayBeTheOnlyVolumeForAWhile()
    {
        (BoxCollider part, Listener atPart) = Box("part", Vector3.Zero);
        part.GameObject.AddComponent<RigidBody>().IsKinematic = true;
        Box("wall", new(0.2f, 0f, 0f));
        Step();
        // The wall has been touching all along, so the change of the flag alone must cause the
        // enter, and changing it back the exit.
        part.IsTrigger = true;
        Step();
        part.IsTrigger = false;
        Step();
        Assert.Equal(["enter wall", "exit wall"], atPart.Heard);
    }

    [Fact]
    public void LayersThatIgnoreEachOtherMakeNoContact()
    {
        (BoxCollider zone, Listener atZone) = Box("zone", Vector3.Zero);
        zone.IsTrigger = true;
        zone.GameObject.Layer = Layers.Water;
        (BoxCollider visitor, _) = Box("visitor", new(10f, 0f, 0f));
        Physics.SetLayersCollide(Layers.Water, Layers.Default, false);
        Step();
        visitor.Transform.Position = Vector3.Zero;
        Step();
        Assert.Empty(atZone.Heard);
        // Only Water and Default ignore each other. Once both boxes are on Water they can meet,
        // and the small move makes the visitor count as moving.
        visitor.GameObject.Layer = Layers.Water;
        visitor.Transform.Position = new(0.1f, 0f, 0f);
        Step();
        Assert.Equal(["enter visitor"], atZone.Heard);
    }

    private void Step() => _world.RunFrame(Clock.FixedStep);

    private static (BoxCollider, Listener) Box(string name, Vector3 position)
    {
        GameObject box = new(name);
        box.Transform.Position = position;
        return (box.AddComponent<BoxCollider>(), box.AddComponent<Listener>());
    }

    private sealed class Listener : ScriptComponent
    {
        /// <summary>
        /// Holds the messages in the order of arrival, named after the other collider, so one
        /// comparison covers both order and count.
        /// </summary>
        public List<string> Heard { get; } = [];

        public override void OnTriggerEnter(Collider other) => Heard.Add($"enter {other.Name}");

        public override void OnTriggerExit(Collider other) => Heard.Add($"exit {other.Name}");
    }
}
