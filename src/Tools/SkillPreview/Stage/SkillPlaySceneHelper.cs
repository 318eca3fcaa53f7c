using Client.Worlds.Ground;
using Tools.SkillPreview.Units;

namespace Tools.SkillPreview.Stage;

/// <summary>Everybody on the stage: the one who casts, the others, and what skills have called up.</summary>
public sealed class SkillPlaySceneHelper : WorldSystem<SkillPlaySceneHelper>
{
    private readonly List<SkillPreviewPlayer> _units = [];
    private readonly List<SkillFlyObjectUnit> _summoned = [];
    private SkillPreviewPlayer? _mainUnit;

    /// <summary>The one who casts; none before there is one.</summary>
    public SkillPreviewPlayer? GetMainUnit() => _mainUnit is { Exists: true } ? _mainUnit : null;

    /// <summary>All others, in the order in which they came.</summary>
    public List<SkillPreviewPlayer> GetUnits()
    {
        _units.RemoveAll(static unit => !unit.Exists); // another scene takes them away
        return _units;
    }

    /// <summary>Puts the one who casts on the stage, in the place of an earlier one.</summary>
    public SkillPreviewPlayer SetMainUnit(SkillUnitDesc description)
    {
        GetMainUnit()?.Release();
        return _mainUnit = new(description, MakeMarker("LineObj1", "Player", Vector3.Zero));
    }

    /// <summary>Puts somebody where the main unit stands.</summary>
    public SkillPreviewPlayer AddMonster(SkillUnitDesc description)
    {
        SkillPreviewPlayer monster = new(description, MakeMarker("LineObj2", "Monsters", GetMainUnit()?.GetWorldPosition() ?? Vector3.Zero));
        _units.Add(monster);
        return monster;
    }

    /// <param name="owner">The model of whoever calls it up.</param>
    public void AddSummoned(Transform owner, SkillSummonedData data)
    {
        Vector3 point = FindPosition(owner, data), offset = point - owner.Position;
        Vector3 direction = offset == Vector3.Zero ? owner.Forward : Turn(data.move_dir).Rotate(offset);
        Transform marker = MakeMarker("Summoned", "Sommoneds", point);
        if (!direction.Flat().IsZero())
            marker.Forward = direction.Flat();
        _summoned.Add(new(marker, direction, data));
    }

    /// <summary>Runs each frame.</summary>
    public void Tick()
    {
        GetMainUnit()?.Tick();
        foreach (SkillPreviewPlayer unit in GetUnits())
            unit.Tick();
        for (int i = _summoned.Count - 1; i >= 0; i--)
        {
            SkillFlyObjectUnit summoned = _summoned[i];
            if (summoned.Exists)
                summoned.Tick();
            if (!summoned.Exists || summoned.IsFinished)
            {
                _summoned.RemoveAt(i);
                summoned.Remove();
            }
        }
    }

    private static Vector3 FindPosition(Transform owner, SkillSummonedData data)
    {
        if (data.is_scene_pos)
        {
            Vector3 point = new(data.scene_x, 0f, data.scene_z);
            return point with { Y = GroundProbe.GetTerrainHeight(point, 0f) };
        }
        if (data.offset_x > 0f || data.offset_z > 0f)
            return owner.Position + owner.Forward * data.offset_z + owner.Right * data.offset_x;
        float angle = GameRandom.Range(-data.random_angle, data.random_angle);
        return owner.Position + Turn(angle).Rotate(owner.Forward) * GameRandom.Range(0f, data.random_r);
    }

    private static Quaternion Turn(float degrees) => Rotations.FromEuler(0f, degrees, 0f);

    /// <param name="root">The object of the scene that holds such places. Each scene has its own.</param>
    private static Transform MakeMarker(string name, string root, Vector3 position)
    {
        Transform marker = new GameObject(name).Transform;
        marker.SetParent(GameObject.Find(root)?.Transform);
        marker.Position = position;
        return marker;
    }
}
