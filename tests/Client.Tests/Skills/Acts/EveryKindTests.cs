using System.Reflection;
using Client.Skills.Acts;
using Client.Skills.Acts.Events;
using Client.Skills.Units;
using Client.Tests.Res;
using Engine;
using Engine.Rendering.Views;

namespace Client.Tests.Skills.Acts;

/// <summary>Acts come from outside, so an event has to live with whatever its record says.</summary>
public sealed class EveryKindTests : IDisposable
{
    private readonly ResourceWorld _world = new();
    private readonly List<string> _errors = [];

    public EveryKindTests()
    {
        new GameObject("Main Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        Log.Received += Hear;
    }

    public static TheoryData<PerformEventKind> Kinds => [.. Enum.GetValues<PerformEventKind>().Where(kind => kind != PerformEventKind.None)];

    public void Dispose()
    {
        Log.Received -= Hear;
        _world.Dispose();
    }

    [Theory, MemberData(nameof(Kinds))]
    public void PlaysWithAnyNumbers(PerformEventKind kind)
    {
        foreach (float? number in (float?[])[null, 0f, -1f, 1e30f, -1e30f]) // none: the usual ones
        {
            SkillPerformEventData data = SkillActFactory.CreateData(kind, "{}")!;
            if (number is { } extreme)
                Fill(data, extreme);
            data.StartTime = 0f;
            SkillPreviewActorBuilder unit = new(new GameObject("performer")), target = new(new GameObject("target"));
            unit.InitSkillAct(new() { Duration = 1f, Events = [data] });
            SkillActEntity act = unit.GetSkillAct()!;
            act.SetTarget([target]);
            for (int i = 0; i < 2; i++)
            {
                act.Play(0f, effectLevel: 1);
                _world.RunFrames(3);
                act.OnEvent(new PerformEventArg(Paused: true));
                act.OnEvent(new PerformEventArg(Paused: false));
                act.Stop();
            }
            act.SetLocalTime(0.1f);
            act.GetActEntityData();
            Vector3 position = unit.GetWorldPosition(), size = unit.GetModelObject().Transform.LocalScale;
            Assert.False(float.IsNaN(position.X + position.Y + position.Z), $"{number}: {position}");
            Assert.True(size == Vector3.One, $"{number}: {size}");
            Assert.Equal(1f, Clock.TimeScale, 0.001f);
            unit.Release();
            target.Release();
            _world.RunFrames(1);
        }
        Assert.Empty(_errors);
    }

    private void Hear(string message, string stackTrace, LogKind kind)
    {
        if (kind is LogKind.Error or LogKind.Exception)
            _errors.Add(message + stackTrace);
    }

    private static void Fill(object record, float number)
    {
        foreach (FieldInfo field in record.GetType().GetFields())
        {
            if (field.FieldType == typeof(float))
                field.SetValue(record, number);
            else if (field.FieldType == typeof(int))
                field.SetValue(record, (int)Math.Clamp(number, -1f, 3f));
            else if (field.GetValue(record) is SkillEffectData effect)
                Fill(effect, number);
        }
    }
}
