/*
 * Checks the text form of acts and the files that hold it. The first line is the duration; after
 * it come pairs of lines, a kind number and a JSON record. SkillActionJson turns text into records
 * and back, while SkillActFactory creates and copies records and finds, saves, loads and deletes
 * the files. The tests cover the round trip, what is tolerated, what is refused and which names
 * may become paths.
 */
using Client.Skills.Acts;
using Client.Skills.Acts.Events;

namespace Client.Tests.Skills.Acts;

public sealed class SkillActFileTests
{
    [Fact]
    public void EveryKindReadsBackAsItWasWritten()
    {
        // Taken from the enum, so a newly added kind is tested without touching this list.
        PerformEventKind[] kinds = [.. Enum.GetValues<PerformEventKind>().Where(kind => kind != PerformEventKind.None)];
        SkillActionJson act = new() { Duration = 2.5f, Events = [.. kinds.Select(kind => SkillActFactory.CreateData(kind, """{"StartTime":0.3}""")!)] };
        Assert.Equal(kinds, act.Events.Select(data => data.Kind));

        string text = act.ToString();
        Assert.StartsWith("2.5\n1\n{\"StartTime\":0.3,\"Effect\":{\"EffectName\":\"\",\"BindPoint\":\"pa_position\",", text);
        Assert.Contains("\n4\n{\"StartTime\":0.3,\"AudioName\":\"\",\"FadeIn\":0,\"FadeOut\":0,\"Volume\":1,\"SoundSpace\":2,\"FlagB\":false}\n", text);
        // Comparing text with text spares the records an equality of their own.
        Assert.Equal(text, SkillActionJson.Parse(text).ToString());
    }

    [Theory]
    [InlineData("2", 2f, 0)]
    [InlineData("soon", 0f, 0)]
    [InlineData("2\n14\n{}\n", 2f, 1)]
    [InlineData("1\n9999\n{}\n14\n{\"StartTime\":1,\"kind\":4,\"Kind\":4}", 1f, 1)] // nobody knows kind 9999, and a record keeps its kind
    public void ShortFilesAndUnknownKindsAreRead(string text, float duration, int count)
    {
        // An unreadable duration becomes 0, a missing event list is empty, and an unknown kind is
        // skipped together with its record, so the 14 after 9999 is still read as a kind.
        SkillActionJson act = SkillActionJson.Parse(text);
        Assert.Equal((duration, count), (act.Duration, act.Events.Count));
        Assert.All(act.Events, data => Assert.IsType<SkillActionFollowData>(data));
    }

    [Theory, InlineData("2\n4"), InlineData("2\nfour\n{}"), InlineData("2\n4\n{"), InlineData("2\n4\n{\"Volume\":\"loud\"}"), InlineData("2\n4\n{\"SoundSpace\":1.5}")]
    public void DamagedFileCostsItsCallerALineInTheLog(string text)
    {
        string path = SkillActFactory.GetActPath("damaged");
        SkillActFactory.SaveText(path, text);
        // The same damage reaches the caller in two ways: LoadAct throws, TryLoadAct gives null. A
        // file that doesn't exist is no damage, and LoadAct gives null for it too.
        Assert.Throws<InvalidDataException>(() => SkillActFactory.LoadAct("damaged"));
        Assert.Null(SkillActFactory.TryLoadAct("damaged"));
        SkillActFactory.DeleteFile(path);
        Assert.Null(SkillActFactory.LoadAct("damaged"));
    }

    /// <summary>
    /// A whole value counts however it is spelled; 1.5 for the same field is refused above.
    /// </summary>
    [Theory, InlineData("1"), InlineData("1.0"), InlineData("1e0")]
    public void WholeNumbersMayBeWrittenWithAPoint(string number)
        => Assert.Equal(1, ((SkillAudioEventData)SkillActionJson.Parse($"2\n4\n{{\"SoundSpace\":{number}}}").Events[0]).SoundSpace);

    [Fact]
    public void CopyOfARecordLeavesOutWhatCannotBeCopied()
    {
        Unusual source = new() { Names = ["one"], Path = new("held"), Number = 3 };
        Unusual copy = SkillActFactory.DeepCopy(source);
        Assert.Equal((3, null, "one"), (copy.Number, copy.Path, Assert.Single(copy.Names)));
        // The list must be a new one, or a change to the copy would reach its source.
        Assert.NotSame(source.Names, copy.Names);
    }

    /// <summary>
    /// The refusal comes while the path is built, before a file is touched.
    /// </summary>
    [Theory, InlineData("../secret"), InlineData("/etc/passwd/../../../secret"), InlineData("a\0b")]
    public void NamesThatLeadOutOfTheFolderAreRefused(string name) => Assert.Throws<InvalidDataException>(() => SkillActFactory.GetActPath(name));

    private sealed class Unusual
    {
        public List<string> Names = [];
        public FileInfo? Path; // can't be made without a name
        public int Number;
    }
}
