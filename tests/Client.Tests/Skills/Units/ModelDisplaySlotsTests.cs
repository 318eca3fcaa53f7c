/*
 * Checks which display slots are picked as targets, where their models stand in two layouts, and
 * how often a missing asset is logged. The constructor writes both layouts with a slot's x
 * position as its id times the spacing, so a position tells slot and layout apart. The slots
 * object is a singleton that outlives a test, which is why Dispose puts its settings back.
 */
using System.Globalization;
using Client.Skills.Acts;
using Client.Skills.Units;
using Client.Tests.Res;
using Engine;

namespace Client.Tests.Skills.Units;

public sealed class ModelDisplaySlotsTests : IDisposable
{
    /// <summary>
    /// Three rows of three, in the order of the mask bits: 0b100000101 has bits 0, 2 and 8 and
    /// picks 5, 7 and 27. Column 1 is 6, 16, 26 and row 2 is 25, 26, 27.
    /// </summary>
    private static readonly int[] Targets = [5, 6, 7, 15, 16, 17, 25, 26, 27];

    private readonly ResourceWorld _world = new();
    private readonly ModelDisplaySlots _slots = ModelDisplaySlots.Instance;

    public ModelDisplaySlotsTests()
    {
        WriteLayout("test_position01", spacing: 1);
        WriteLayout("test_position02", spacing: 10);
        _world.Write("arts/avatar/prefab/npc_nazilzl.template.qvrext", "npc_nazilzl.template.json", """{ "name": "npc_nazilzl", "children": [{ "name": "rootbone" }] }""");
        _slots.Init();
    }

    public void Dispose()
    {
        (_slots.PickMode, _slots.TargetMask, _slots.LineIndex, _slots.RandomCount) = (TargetPickMode.Mask, 0, 0, 1);
        _slots.SelectLayout(0);
        _world.Dispose();
    }

    [Theory]
    [InlineData(TargetPickMode.Mask, 0, "")]
    [InlineData(TargetPickMode.Mask, 0b100000101, "5 7 27")]
    [InlineData(TargetPickMode.Mask, -1, "5 6 7 15 16 17 25 26 27")]
    [InlineData(TargetPickMode.Column, 1, "6 16 26")]
    [InlineData(TargetPickMode.Row, 2, "25 26 27")]
    [InlineData(TargetPickMode.Row, 3, "")]
    [InlineData(TargetPickMode.Random, 9, "5 6 7 15 16 17 25 26 27")]
    [InlineData(TargetPickMode.Random, 10, "")]
    [InlineData(TargetPickMode.Random, 0, "")]
    public void TargetsAreChosen(TargetPickMode mode, int number, string expected)
    {
        (_slots.PickMode, _slots.TargetMask, _slots.LineIndex, _slots.RandomCount) = (mode, number, number, number);
        // The one number went into all three settings, so only the mode decides which of them
        // counts. Asking for 10 random targets out of nine gives none, not nine.
        Assert.Equal(expected, string.Join(' ', _slots.GetActiveModels().Keys));
    }

    [Fact]
    public void ModelsStandAtTheirPlacesInEachLayout()
    {
        SkillPreviewActorBuilder giant = _slots.GetSlotModel(17)!;
        Assert.Equal((new(17f, 0f, 0f), 1.4f, -1f), (giant.GetWorldPosition(), giant.GetModelObject().Transform.LocalScale.X, giant.FindBone("rootbone")!.LocalScale.X));
        // The offset adds to the slot's place, 17 + 1 = 18. Selecting the current layout must
        // leave it alone, while a real change drops it: 17 * 10 = 170.
        giant.SetLocalPosition(Vector3.One);
        _slots.SelectLayout(0); // is there already
        Assert.Equal(new(18f, 1f, 1f), giant.GetWorldPosition());
        _slots.SelectLayout(1);
        Assert.Equal((new(170f, 0f, 0f), 10f), (giant.GetWorldPosition(), giant.GetModelObject().Transform.LocalScale.X));
        Assert.Null(_slots.GetSlotObject(14));
    }

    [Fact]
    public void MissingAssetIsNotedOnce()
    {
        List<string> heard = [];
        void Hear(string message, string stackTrace, LogKind kind) => heard.Add(message);
        Log.Received += Hear;
        for (int i = 0; i < 3; i++)
            Assert.Null(SkillActFactory.LoadAsset<GameObject>("nowhere to be found"));
        // The path differs from the written one in case only. It has to load without a message, or
        // the count below would be two.
        Assert.NotNull(SkillActFactory.LoadAsset<GameObject>("arts/skill/TEST_position01"));
        Log.Received -= Hear;
        Assert.Single(heard);
    }

    private void WriteLayout(string name, int spacing)
    {
        string slots = string.Join(',', Targets.Select(id => string.Create(CultureInfo.InvariantCulture, $$"""{ "name": "slot{{id}}", "position": [{{id * spacing}}, 0, 0] }""")));
        _world.Write($"arts/skill/{name}.template.qvrext", $"{name}.template.json", $$"""{ "children": [{ "name": "slotRoot", "children": [{{slots}}] }, { "name": "CamRoot" }] }""");
    }
}
