using System.Collections;
using Client.Core;
using Client.Lua;
using Client.Res.Parking;

namespace Client.Skills.Drops;

/// <summary>Shows what somebody gets: small objects burst out of a point, bounce, rest and fly to their receiver.</summary>
/// <remarks>The scripts decide what drops, and hear of each arrival.</remarks>
[ForScripts]
public sealed class DropSim : ScriptComponent
{
    private readonly List<DropItem> _drops = [];
    private DropCache _cache = null!; // made with the component
    private LuaFunctionRef? _arrived;

    /// <summary>Made at its first use; it outlives scenes.</summary>
    public static DropSim instatnce => Singleton<DropSim>.Instance;

    /// <summary>Scripts keep their usual time of rest here; <see cref="Spwan"/> is told it each time.</summary>
    public float stayDuration { get; set; } = 0.5f;

    /// <summary>How many objects of an item are kept for later.</summary>
    public int cacheCount { get => _cache.Limit; set => _cache.Limit = value; }

    public override void OnCreate() => _cache = new(Transform);

    /// <summary>Sets what the drops of an item look like.</summary>
    public void AddPrefab(int id, GameObject? template) => _cache.AddTemplate(id, template);

    /// <summary>Sets what hears of each arrival: the value of its spray, and whether it burst out last.</summary>
    public void RegOnSimEnd4Lua(LuaFunctionRef? callback) => this.Hold(ref _arrived, callback);

    /// <summary>Forgets all templates, and the objects that wait.</summary>
    public void CacheClear() => _cache.Clear();

    /// <summary>Lets drops burst out, some at a time, in any order.</summary>
    /// <param name="position">Where they come from.</param>
    /// <param name="target">Who gets them; without anybody they are gone at once.</param>
    /// <param name="groundHeight">Where they bounce.</param>
    /// <param name="minSpeed">The lowest speed along the ground.</param>
    /// <param name="maxSpeed">The highest one.</param>
    /// <param name="minUpSpeed">The lowest speed upwards.</param>
    /// <param name="maxUpSpeed">The highest one.</param>
    /// <param name="interval">Seconds from some to the next.</param>
    /// <param name="batchSize">How many at a time.</param>
    /// <param name="restTime">Seconds on the ground.</param>
    /// <param name="value">Told again at each arrival.</param>
    /// <param name="items">Ids, each followed by its number of drops.</param>
    public void Spwan(
        Vector3 position, Transform? target, float groundHeight, float minSpeed, float maxSpeed, float minUpSpeed, float maxUpSpeed,
        float interval, int batchSize, float restTime, int value, int[] items)
    {
        if (items.Length % 2 != 0)
        {
            Log.Error("假掉落参数错误");
            return;
        }
        if (batchSize > 0)
            StartRoutine(Spray());

        IEnumerator Spray()
        {
            List<int> pending = [.. items.Chunk(2).SelectMany(pair => Enumerable.Repeat(pair[0], Math.Clamp(pair[1], 0, PrefabPool.MostCopies)))];
            while (pending.Count > 0)
            {
                for (int i = Math.Min(batchSize, pending.Count); i > 0; i--)
                {
                    int chosen = GameRandom.Range(0, pending.Count), id = pending[chosen];
                    pending.RemoveAt(chosen);
                    Burst(id, isLast: pending.Count == 0);
                }
                yield return Wait.Seconds(interval);
            }
        }

        void Burst(int id, bool isLast)
        {
            if (_cache.Get(id) is not { } drop)
                return;
            drop.SetActive(true);
            drop.Transform.Position = position;
            (float sine, float cosine) = MathF.SinCos(GameRandom.Range(0f, MathF.Tau));
            Vector3 velocity = new Vector3(cosine, 0f, sine) * GameRandom.Range(minSpeed, maxSpeed);
            _drops.Add(new(drop, velocity with { Y = GameRandom.Range(minUpSpeed, maxUpSpeed) }, restTime)
            {
                Id = id,
                Receiver = target,
                GroundHeight = groundHeight,
                Value = value,
                IsLast = isLast,
            });
        }
    }

    public override void OnFrame()
    {
        for (int i = _drops.Count - 1; i >= 0; i--)
        {
            DropItem drop = _drops[i];
            if (drop.Exists && drop.Update(Clock.FrameTime))
                continue;
            _drops.RemoveAt(i);
            if (drop.Exists)
                drop.FlyHome(OnDropArrived);
            else
                drop.Object.Destroy();
        }
    }

    private void OnDropArrived(DropItem drop)
    {
        _cache.Put(drop.Id, drop.Object);
        _arrived?.Call(drop.Value, drop.IsLast);
    }
}
