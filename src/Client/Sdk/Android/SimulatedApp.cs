/*
 * Answers the game's Java calls on a desk from tables of delegates. The constructor fills the
 * table of one activity object, first with the simulated store's methods and then with the
 * device's, and a call on the activity runs the entry under the method's name. Create and
 * ReadStatic are switches that throw a JavaException for names they don't know, and CallStatic
 * hands over to SimulatedUpdates. Some answers, such as the battery level, are posted as messages
 * to a scene object while the call itself returns null.
 */
using System.Net;
using System.Net.Sockets;
using Engine.Device;

namespace Client.Sdk.Android;

/// <summary>Stands for the application around the game, so that builds for phones can be tried on a desk. Nothing leaves the machine.</summary>
internal sealed class SimulatedApp : IAndroidApp
{
    /// <summary>
    /// A method without an entry returns null here, while the objects made in Create and AddDevice
    /// throw for one.
    /// </summary>
    private readonly SimulatedObject _activity = new("activity") { TakesEverything = true, PrivateMethods = { "pay", "paiy" } };

    public SimulatedApp()
    {
        SimulatedStore.Current.AddTo(_activity.Methods);
        AddDevice(_activity.Methods);
        PhoneFrame.Show();
        // The cast runs only when the game calls. An argument of the wrong type or a missing one
        // throws there, and SimulatedObject.Call wraps that in a JavaException.
        _activity.Methods["TakePhoto"] = arguments => Nothing(() => SimulatedCamera.Open((string)arguments[0]!));
    }

    public IJavaObject Activity => _activity;

    public IJavaObject Create(string className) => className switch
    {
        "com.halvorn.libs.Utils" => new SimulatedObject("Utils")
        {
            Methods = { ["copyTextToClipboard"] = arguments => Nothing(() => Clipboard.Text = (string)arguments[0]!) },
        },
        "android.app.ActivityManager$MemoryInfo" => new SimulatedObject("MemoryInfo") { Fields = { ["availMem"] = 0L } },
        _ => throw new JavaException($"there is no simulated class {className}"),
    };

    public object ReadStatic(string className, string field) => (className, field) switch
    {
        ("android.os.Build", "BRAND") => "Simulated",
        ("android.os.Build", "MODEL") => "Phone",
        ("android.os.Build$VERSION", "RELEASE") => "10",
        _ => throw new JavaException($"there is no simulated {className}.{field}"),
    };

    public object? CallStatic(string className, string method, params object?[] arguments) => SimulatedUpdates.Call(className, method, arguments);

    /// <summary>For methods that answer nothing.</summary>
    internal static object? Nothing(Action action)
    {
        action();
        return null;
    }

    private static void AddDevice(Dictionary<string, Func<object?[], object?>> methods)
    {
        methods["GetU8Channel"] = _ => "25";
        methods["GetU8SubChannel"] = _ => 0;
        methods["GetSdkDeviceId"] = _ => DeviceInfo.UniqueId;
        methods["HasNotch"] = _ => SimulatedPhone.DescribeNotch();
        methods["getIPAddress"] = _ => FindAddress();
        methods["getSystemVersion"] = _ => 29;
        methods["getBatteryLevel"] = _ => Nothing(() => Messages.Post(SystemInfoBridge.ObjectName, nameof(SystemInfoBridge.OnGetBattery), ReadBattery()));
        methods["runOnUiThread"] = arguments => Nothing(() => MainThread.Post((Action)arguments[0]!));
        // The free bytes aren't returned. They are written into availMem of the MemoryInfo object
        // that the caller passes in, and read from there.
        methods["getSystemService"] = _ => new SimulatedObject("ActivityManager")
        {
            Methods = { ["getMemoryInfo"] = arguments => Nothing(() => ((IJavaObject)arguments[0]!)["availMem"] = FreeMemory()) },
        };
        // Made once and captured by the delegates below, so a brightness that the game writes is
        // still there at the next getAttributes, though getWindow makes a new Window each time.
        // setAttributes ignores its argument and logs this shared object.
        SimulatedObject attributes = new("LayoutParams") { Fields = { ["screenBrightness"] = -1f } }; // as the system has it
        methods["getWindow"] = _ => new SimulatedObject("Window")
        {
            Methods =
            {
                ["getAttributes"] = _ => attributes,
                ["setAttributes"] = _ => Nothing(() => Log.Info($"[simulated] the screen's brightness is {attributes["screenBrightness"]}")),
            },
        };
    }

    private static string FindAddress()
        => Dns.GetHostAddresses(Dns.GetHostName(), AddressFamily.InterNetwork).FirstOrDefault()?.ToString() ?? "0.0.0.0";

    /// <remarks>A machine without a battery is always full.</remarks>
    private static string ReadBattery()
        => (DeviceInfo.BatteryLevel < 0f ? 100 : (int)MathF.Round(DeviceInfo.BatteryLevel * 100f)).ToString();

    private static long FreeMemory()
    {
        // These figures date from a garbage collection, so the result is an estimate. A load above
        // the total gives 0 rather than a negative number.
        GCMemoryInfo memory = GC.GetGCMemoryInfo();
        return Math.Max(0, memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes);
    }
}
