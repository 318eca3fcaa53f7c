/*
 * Checks the loading and caching of binary config tables and the protobuf wire form of their
 * records. Tables come from a resource folder, so a test can change the file between two calls and
 * see whether it is read again.
 */
using Client.Data.Tables;
using Client.Tests.Core;
using Google.Protobuf;

namespace Client.Tests.Data.Tables;

public sealed class ConfigBinManagerTests : IDisposable
{
    private readonly World _world = new();
    private readonly ResourceFolder _resources = new();

    public void Dispose()
    {
        _resources.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void TableIsReadOnceAndAFailedReadIsTriedAgain()
    {
        Assert.Throws<IOException>(() => ConfigBinManager.Instance.GetConfig<SkillConditionConfig>());
        // Tag 0x0a announces a record of 0x7f, that is 127, bytes, but the file ends there.
        _resources.Write("Data/ConfigBins/Vellum/SkillCondition.bin", [0x0a, 0x7f]); // promises more than there is
        Assert.Throws<InvalidProtocolBufferException>(() => ConfigBinManager.Instance.GetConfig<SkillConditionConfig>());

        SkillConditionConfig written = new() { Items = { new SkillCondition { Id = 3, Desc = "扇形", HitBuffChance3 = 0.5f } } };
        _resources.Write("Data/ConfigBins/Vellum/SkillCondition.bin", written.ToByteArray());
        SkillConditionConfig? read = ConfigBinManager.Instance.GetConfig<SkillConditionConfig>();
        Assert.Equal(written, read);
        _resources.Write("Data/ConfigBins/Vellum/SkillCondition.bin", []);
        // The file is now empty, so getting the same object shows that it came from the cache.
        Assert.Same(read, ConfigBinManager.Instance.GetConfig<SkillConditionConfig>());
    }

    /// <remarks>The bytes are what the other programs that share these files write.</remarks>
    [Fact]
    public void RecordsReadFromTheirWireForm()
    {
        byte[] table =
        [
            0x10, 0x05, // an unknown field of the table
            0x0a, 0x0f, 0x08, 0x01, 0x12, 0x00, 0x30, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0x01,
            0x0a, 0x04, 0x08, 0x02, 0x08, 0x03, // a field twice: the last counts
        ];
        BuffConfig buffs = BuffConfig.Parser.ParseFrom(table);
        Assert.Equal([(1, -1), (3, 0)], buffs.Items.Select(buff => (buff.Id, buff.ExistTime)));
        // A name sent empty counts as present, while one not sent reads as empty but not present.
        Assert.Equal((true, "", false), (buffs.Items[0].HasName, buffs.Items[1].Name, buffs.Items[1].HasName));

        // Five bytes hold the largest uint: four times seven bits set, and the last four in 0x0f.
        ItemDataConfig items = ItemDataConfig.Parser.ParseFrom([0x0a, 0x06, 0x08, 0xff, 0xff, 0xff, 0xff, 0x0f]);
        Assert.Equal(uint.MaxValue, items.Items[0].ItemId);
    }
}
