/*
 * Checks what the client learns from the phone it runs on, such as notch, battery, server address
 * and outside address. Cases about scripts run Lua text on a PhoneStage, which switches the
 * platform to Android until it is disposed; pure conversions call the static method directly.
 * Script globals outlive one Run call on the same stage, so a later script can use what an earlier
 * one made.
 */
using System.Net.Sockets;
using System.Text;
using Client.Sdk;
using Client.Settings;
using Client.Tests.Update;

namespace Client.Tests.Sdk;

public sealed class DeviceAnswerTests
{
    /// <summary>
    /// A report is a flag and a height joined by an underscore. Both halves must be readable: "1_x"
    /// gives "false 80", so its good flag is dropped together with the bad height.
    /// </summary>
    [Theory]
    [InlineData("1_96", "true 96")]
    [InlineData("0_0", "false 0")]
    [InlineData("", "false 80")]
    [InlineData("1", "false 80")]
    [InlineData("1_x", "false 80")]
    public void TheNotchIsAsThePhoneSays(string report, string expected)
    {
        using PhoneStage stage = new(new NotingApp { Answers = { ["HasNotch"] = report } });
        Assert.Equal(expected, stage.Run("SystemInfoBridge.GetNotchInfo() return tostring(SystemInfoBridge.HASNOTCH) .. ' ' .. SystemInfoBridge.NOTCH_HEIGHT"));
    }

    [Fact]
    public void APhoneAnswersScripts()
    {
        using PhoneStage stage = new();
        stage.Run("""
            phone = GameObject.GameObject('SystemInfoBridge'):AddComponent('SystemInfoBridge')
            phone:OnGetBattery('57')
            first = phone:UpdateBattery()
            SystemInfoBridge.Copy2Clipboard('copied')
            SystemInfoBridge.SetApplicationBrightnessTo(0.5)
            """, frames: 2);
        Assert.Equal("57 Simulated Phone 10 29 25", stage.Run("""
            return table.concat({ first, SysInfo.getBRAND(), SysInfo.getMODEL(), SysInfo.getSDKVersion(), phone:GetSystemVersion(),
                SystemInfoBridge.GetChannelId() }, ' ')
            """));
        Assert.Matches("^[1-9]", stage.Run("return SysInfo.GetAvailMemory()"));
        Assert.InRange(double.Parse(stage.Run("return phone:UpdateTime()")!), 1.7e12, 1e13);
        Assert.Equal("copied", Engine.Device.Clipboard.Text);
        // An unreadable battery report replaces the earlier 57 with 0 instead of leaving it.
        Assert.Equal("0", stage.Run("phone:OnGetBattery('full') return phone:UpdateBattery()"));
        Assert.Empty(stage.Scripts.Errors);
    }

    /// <summary>
    /// The family comes from the suffix after "&amp;&amp;"; without one, even a plain "::1" is
    /// ignored and the asked host returns as IPv4.
    /// </summary>
    [Theory]
    [InlineData("h&&ipv4", "h", AddressFamily.InterNetwork)]
    [InlineData("::1&&ipv6", "::1", AddressFamily.InterNetworkV6)]
    [InlineData("::1", "h", AddressFamily.InterNetwork)]
    [InlineData("", "h", AddressFamily.InterNetwork)]
    public void AServerIsCalledAtTheAddressThatTheResolverGives(string answer, string host, AddressFamily family)
        => Assert.Equal((host, family), SystemInfoBridge.ReadAddress(answer, "h"));

    /// <summary>
    /// A unit is left only above 1024, so 1 &lt;&lt; 20 bytes still read as 1024K, while 1572864 /
    /// 1048576 gives 1.5M.
    /// </summary>
    [Theory]
    [InlineData(1024, "1024B")]
    [InlineData(1025, "1K")]
    [InlineData(1 << 20, "1024K")]
    [InlineData(1572864, "1.5M")]
    public void SizesAreShort(long bytes, string expected) => Assert.Equal(expected, SysInfo.FormatSize(bytes));

    [Theory]
    [InlineData("<p>[203.0.113.7]</p>", "203.0.113.7")]
    [InlineData("] [", "未获取到外网ip")]
    [InlineData(null, "未获取到外网ip")]
    public void TheOutsideAddressStandsInBrackets(string? page, string expected)
    {
        using PhoneStage stage = new();
        using FaultyWebServer server = new() { Content = Encoding.UTF8.GetBytes(page ?? "") };
        // This limit is static and the null case shortens it to 0.2 seconds, so it is set anew
        // before each question.
        SystemInfoBridge.LongestIpQuestion = Eventually.Limit;
        if (page is null)
            (server.LengthLie, server.StallAfter, SystemInfoBridge.LongestIpQuestion) = (1, 0, TimeSpan.FromSeconds(0.2)); // it never says anything
        ClientHost.Instance.ipLookupUrl = server.Url;
        Assert.Equal(expected, stage.Run("return SystemInfoBridge.GetExtenalIpAddress_0()"));
    }
}
