namespace Client.Tests.UI.Hud;

public sealed class CoolDownTests : IDisposable
{
    private const string Skill = """
        {
          "name": "skill", "components": [{ "type": "RectTransform" }, { "type": "Image" }],
          "children": [
            { "name": "gray", "components": [{ "type": "RectTransform" }, { "type": "Image" }] },
            { "name": "label", "components": [{ "type": "RectTransform" }, { "type": "Text", "Content": "old" }] }]
        }
        """;

    private readonly ScriptedPanel _panel = new();

    public CoolDownTests()
    {
        _panel.Show(Skill);
        Client.Script.GameUtil.Register(_panel.Scripts.L);
        Run("""
            function look()
                local image = skill:GetComponent('Image')
                return ('%s %.2f %s %g'):format(tostring(skill.ActiveSelf), image.FillAmount, label:GetComponent('Text').Content, gray:GetComponent('Image').Color.R)
            end
            """);
    }

    public void Dispose() => _panel.Dispose();

    [Theory]
    [InlineData(true, 2500, "true 0.25 3 0")]
    [InlineData(true, 500, "true 0.05 0.5 0")]
    [InlineData(true, 0, "false 1.00  1")]
    [InlineData(false, 2500, "true 0.75 8 0")]
    [InlineData(false, 9500, "true 0.05 0.5 0")]
    [InlineData(false, 0, "true 1.00  1")]
    public void ImageShowsACoolDownOfTheTable(bool forward, int remaining, string expected)
    {
        Run($"GameUtil.AddCoolDownData(77, {remaining}, 10000)");
        Run($"GameUtil.AddEUICoolDownComponent(skill, 77, {(forward ? "true" : "false")}, gray, label)");
        _panel.Frames(1, 0f);
        Assert.Equal(expected, Run("return look()"));
    }

    [Fact]
    public void SpriteOfTheToolkitShowsACoolDownToo()
    {
        _panel.Name(new GameObject("icon"));
        Run("""
            sprite = icon:AddComponent('WKSprite')
            GameUtil.AddCoolDownData(78, 2500, 10000)
            GameUtil.AddCoolDownComponent(icon, 78, true, icon)
            """);
        Assert.Equal("0.25 0.43", Run("return ('%.2f %.2f'):format(sprite.FillAmount, sprite.Color.R)"));
        Run("GameUtil.AddCoolDownData(78, 0, 10000)");
        _panel.Frames();
        Assert.Equal("false 1", Run("return tostring(icon.ActiveSelf) .. ' ' .. sprite.Color.R"));
    }

    [Theory]
    [InlineData("skill", "AddEUICoolDownComponent: param 2 must be int")]
    [InlineData("skill, 1, true, label", "AddEUICoolDownComponent: gray gameobject must have Image Component")]
    [InlineData("label, 1, true", "AddEUICoolDownComponent: gameobject must have Image Component")]
    public void WrongArgumentsSaySo(string arguments, string message)
        => Assert.Contains(message, Run($"return select(2, pcall(GameUtil.AddEUICoolDownComponent, {arguments}))"));

    [Fact]
    public void CountdownTurnsItsHandAndCallsOnceAtTheEnd()
    {
        Run("function ended() note('ended') end EUISkillCollDownLine.Play(skill, label:GetComponent('Text'), 1.5, 2, ended)");
        _panel.Frames(1, 0.5f);
        Assert.Equal("2 270", Run("return label:GetComponent('Text').Content .. ' ' .. math.floor(skill.Transform.LocalEulerAngles.z + 0.5)"));
        _panel.Frames(1, 0.5f);
        Assert.Equal("1.0", Run("return label:GetComponent('Text').Content"));
        Assert.Equal("", _panel.Heard);
        _panel.Frames(4, 0.5f);
        Assert.Equal("ended", _panel.Heard);
        Assert.Equal("false", Run("return skill.ActiveSelf"));
    }

    [Fact]
    public void StoppedCountdownCallsNothing()
    {
        Run("""
            EUISkillCollDownLine.Play(skill, nil, 1, 1, function() note('first') end)
            EUISkillCollDownLine.Play(skill, nil, 1, 1, function() note('second') end)
            EUISkillCollDownLine.Stop(skill)
            EUISkillCollDownLine.Stop(gray)
            skill:SetActive(true)
            """);
        _panel.Frames(3, 1f);
        Assert.Equal("", _panel.Heard);
        Assert.Equal("false", Run("return gray.ActiveSelf"));
    }

    private string? Run(string script) => _panel.Scripts.Run(script);
}
