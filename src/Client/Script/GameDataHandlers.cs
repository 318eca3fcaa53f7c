/*
 * Turns the bytes of a command into a call of a named script function. TryHandle chooses by
 * command: short fixed layouts go over as plain arguments, while those with lists or optional
 * parts fill a table kept in the Lua registry and pass that. The order of the reads is the layout
 * of the command, so moving a read shifts every field after it. Since the tables are used again, a
 * handler must copy what it wants to keep.
 */
using Client.Lua;
using Client.Net.Protocols;
using static Client.Lua.LuaNativeApi;
using static Client.Lua.ScriptValue;

namespace Client.Script;

/// <summary>Hands game-data commands to the scripts' handlers, field by field.</summary>
/// <remarks>
/// These come many times a second, so nothing is made anew for them: the same tables go to the handlers each time, and a field
/// that a command doesn't have keeps the value of an earlier one. Flags in the tables say what counts.
/// </remarks>
internal static class GameDataHandlers
{
    /// <returns>False for a command that the scripts read themselves.</returns>
    /// <exception cref="EndOfStreamException">The command is shorter than its kind.</exception>
    public static bool TryHandle(nint L, GameDataCommand command, CommandReader reader)
    {
        // The reader came by value, so the caller's own reader doesn't move, whatever is read
        // here.
        switch (command)
        {
            case GameDataCommand.Move:
                // C# evaluates arguments from left to right, so this list is also the byte layout:
                // 4 for the int, 12 for three floats, 6 for three ushorts, 22 in all.
                ScriptFunction.Call("OnObjectMove", 0, reader.Int32(), reader.Single(), reader.Single(), reader.Single(), reader.UInt16(), reader.UInt16(), reader.UInt16());
                return true;
            case GameDataCommand.Turn:
                ScriptFunction.Call("OnObjectTurn", 0, reader.Int32(), reader.UInt16(), reader.UInt16());
                return true;
            case GameDataCommand.PropertyChange:
                HandleProperties(L, ref reader);
                return true;
            case GameDataCommand.PerformSkill:
                HandleSkill(L, ref reader);
                return true;
            case GameDataCommand.StopSession:
                ScriptFunction.Call("OnObjectStopSession", 0, reader.Int32(), reader.UInt16(), reader.UInt16(), reader.UInt16());
                return true;
            case GameDataCommand.BeAttacked:
                HandleHit(L, ref reader);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Calls a handler with 0 and the table on top of the stack, which it pops.</summary>
    private static void CallWithTable(nint L, string handler)
    {
        // The index counts from the bottom of the stack, so it still means the table when the call
        // pushes more values.
        ScriptFunction.Call(handler, 0, At(lua_gettop(L)));
        Pop(L, 1);
    }

    private static void HandleProperties(nint L, ref CommandReader reader)
    {
        // The byte counts pairs: 3 means that 6 signed bytes follow. Zero or less reads none.
        int id = reader.Int32(), count = 2 * reader.SByte();
        PushRegistryTable(L, "ct36");
        for (int i = 1; i <= count; i++)
        {
            lua_pushinteger(L, reader.SByte());
            lua_rawseti(L, -2, i);
        }
        // Entries past the count are left from longer lists: after 6 values and then 2, slots 3 to
        // 6 are still old. The handler must go by the count.
        ScriptFunction.Call("OnObjectNotifyPropDelta", 0, id, count, At(lua_gettop(L)));
        Pop(L, 1);
    }

    private static void HandleSkill(nint L, ref CommandReader reader)
    {
        PushRegistryTable(L, "ct86");
        SetField(L, "who", reader.Int32());
        SetField(L, "skill", reader.UInt16());
        SetField(L, "stage", reader.Byte());
        // These bits decide which parts follow. With 0x45, bits 0, 2 and 6 are set: a count with
        // its ids, a direction of 2 bytes, then a position of 12 bytes and an id of 4.
        int flags = reader.Byte();
        SetField(L, "extra_flag", flags);

        int targets = Has(flags, 0) ? reader.Byte() : 0;
        SetField(L, "target_count", targets);
        PushRegistryTable(L, "ct86_target_ids");
        for (int i = 1; i <= targets; i++)
        {
            lua_pushinteger(L, reader.Int32());
            lua_rawseti(L, -2, i);
        }
        // Pops the list, so the outer table is on top again for the fields below.
        lua_setfield(L, -2, "target_ids");

        SetField(L, "selfpos_change", Has(flags, 1));
        if (Has(flags, 1))
            SetPosition(L, ref reader, "self_pos_x", "self_pos_y", "self_pos_z");
        SetField(L, "selfdir_change", Has(flags, 2));
        // Without its bit this becomes 0 instead of staying old; selfdir_change tells a real
        // direction 0 from a missing one.
        SetField(L, "skillmove_dir", Has(flags, 2) ? reader.UInt16() : 0);
        SetField(L, "persist_move", Has(flags, 3));
        SetField(L, "has_firstperformpos", Has(flags, 6));
        if (Has(flags, 6))
            SetPosition(L, ref reader, "perform_pos_x", "perform_pos_y", "perform_pos_z");
        SetField(L, "perform_target_id", Has(flags, 6) ? reader.Int32() : 0);
        CallWithTable(L, "OnObjectPerformSkill");
    }

    private static void HandleHit(nint L, ref CommandReader reader)
    {
        PushRegistryTable(L, "ct117");
        SetField(L, "attacker_id", reader.Int32());
        SetField(L, "target_id", reader.Int32());
        SetField(L, "damage", reader.Single());
        uint hit = reader.UInt32();
        SetField(L, "flags", hit);
        int flags = (int)hit;
        SetField(L, "be_moved", Has(flags, 15));
        SetField(L, "be_turned", Has(flags, 19));
        SetField(L, "be_pofang", Has(flags, 22));
        SetField(L, "be_crit", Has(flags, 10));
        SetField(L, "be_parry", Has(flags, 12));
        SetField(L, "be_broken_parry", Has(flags, 13));

        // Bit 15 brings both parts, 14 bytes together; bit 18 alone brings the position and bit 19
        // alone the direction. So has_pos can be true while be_moved is false.
        bool hasPosition = Has(flags, 15) || Has(flags, 18), hasDirection = Has(flags, 15) || Has(flags, 19);
        SetField(L, "has_pos", hasPosition);
        if (hasPosition)
            SetPosition(L, ref reader, "pos_x", "pos_y", "pos_z");
        SetField(L, "has_dir", hasDirection);
        if (hasDirection)
            SetField(L, "dir", reader.UInt16());

        bool isControlled = Has(flags, 16);
        SetField(L, "be_controled", isControlled);
        // The four control fields come together, 5 bytes in all, or not at all; then each is set
        // to 0.
        SetField(L, "pre_ctrl_type", isControlled ? reader.Byte() : 0);
        SetField(L, "ctrl_type", isControlled ? reader.Byte() : 0);
        SetField(L, "ctrl_time", isControlled ? reader.UInt16() : 0);
        SetField(L, "move_stamp", isControlled ? reader.Byte() : 0);
        CallWithTable(L, "OnObjectBeAttacked");
    }

    /// <summary>
    /// The mask after the shift keeps a single bit, so the sign of a negative number does no harm.
    /// For 0x48 and bit 3, the shift gives 9 and the mask 1.
    /// </summary>
    private static bool Has(int flags, int bit) => (flags >> bit & 1) != 0;

    private static void SetPosition(nint L, ref CommandReader reader, string x, string y, string z)
    {
        SetField(L, x, reader.Single());
        SetField(L, y, reader.Single());
        SetField(L, z, reader.Single());
    }

    /// <summary>Pushes a table that stays for the whole run.</summary>
    private static void PushRegistryTable(nint L, string name)
    {
        lua_getfield(L, LuaPseudoIndex.Registry, name);
        if (!IsNil(L, -1))
            return;
        Pop(L, 1);
        NewTable(L);
        // Storing the table pops one reference, so a second is pushed first; either way one table
        // is left for the caller to pop.
        lua_pushvalue(L, -1);
        lua_setfield(L, LuaPseudoIndex.Registry, name);
    }
}
