using Client.Lua;
using Client.Res.Parking;

namespace Client.UI.Lists;

/// <summary>Supplies a long list with cells from named pools. A script says which pool each row comes from.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class LoopScrollPrefabSource
{
    private LuaFunctionRef? _getPoolName;

    /// <summary>Makes a pool of cells; an existing one of that name stays as it is.</summary>
    [ForScripts]
    public void InitPool(GameObject? template, string poolName, int size)
        => PoolResourceManager.Instance.InitPool(template, poolName, size, PoolGrowthMode.GrowDouble);

    /// <summary>Names the function that gets the number of a row, counted from 1, and returns the name of its pool.</summary>
    public void SetCellbackGetPrefabNameByIndex(LuaFunctionRef? callback)
    {
        _getPoolName?.Release();
        _getPoolName = callback;
    }

    /// <summary>An active cell for a row, counted from 0; none when the script names no pool. That is logged.</summary>
    public GameObject? GetObject(int index)
    {
        if (_getPoolName is null)
        {
            Log.Error("LoopScrollPrefabSource.GetObject()   getPrefabNameByIndexCB is nil!");
            return null;
        }
        using ScriptAnswer answer = _getPoolName.Ask(index + 1);
        return PoolResourceManager.Instance.GetObjectFromPool(answer.Text() ?? "", activate: true);
    }

    public void ReturnObject(Transform cell) => PoolResourceManager.Instance.ReturnObjectToPool(cell.GameObject);
}
