/*
 * Downloads version.txt and then version.xml in one routine and puts their texts into the shared
 * reply. A failed download is only logged, and the routine goes on after a failed version.txt. The
 * request counts as pending until a version.xml that is still wanted has arrived.
 */
using System.Collections;
using Client.Core;
using Client.Settings;
using Engine.Web;

namespace Client.Net.Session;

/// <remarks>Fetches the files that tell the newest version.</remarks>
public sealed partial class DirClient
{
    /// <summary>Milliseconds that a file may take.</summary>
    private const int Timeout = 30_000;

    public static void RequestVersionFile(string baseUrl)
    {
        Instance._isPending = true;
        // Set before the routine starts, since IsWanted compares with it: after requests for A and
        // then B, late texts from A are dropped.
        ClientHost.Instance.patchWebUrl = baseUrl;
        ClientHost.Instance.StartRoutine(Instance.VersionFileRoutine(baseUrl));
    }

    private IEnumerator VersionFileRoutine(string baseUrl)
    {
        string textUrl = WebAddress.Join(baseUrl, "version.txt"), xmlUrl = WebAddress.Join(baseUrl, "version.xml");
        using (WebRequest text = RequestFresh(textUrl))
        {
            yield return text;
            if (text.HasFailed)
                Log.Warning($"{textUrl}: {text.Error}");
            else if (IsWanted(baseUrl))
                _reply.versionTxtText = text.Text;
        }
        using WebRequest xml = RequestFresh(xmlUrl);
        yield return xml;
        if (xml.HasFailed)
            Log.Warning($"{xmlUrl}: {xml.Error}");
        else if (IsWanted(baseUrl))
        {
            // The text is stored before the volatile flag falls, so a thread that sees the flag
            // false sees the text too.
            _reply.versionXmlText = xml.Text;
            _isPending = false;
        }
    }

    /// <summary>Whether an address is the last that was asked for: answers may come late.</summary>
    private static bool IsWanted(string baseUrl) => ClientHost.Instance.patchWebUrl == baseUrl;

    private static WebRequest RequestFresh(string url)
    {
        string address = FreshAddress.Of(url);
        Log.Info("https download = " + address);
        return new TimeoutWebClient { Timeout = Timeout }.GetWebRequest(address);
    }
}
