using System.Collections;
using Client.Core;
using Client.Settings;
using Engine;
using Engine.Web;

namespace Client.Net.Session;

/// <remarks>Fetches the files that tell the newest version.</remarks>
public sealed partial class DirClient
{
    public static void RequestVersionFile(string baseUrl)
    {
        Instance._isPending = true;
        ClientHost.Instance.patchWebUrl = baseUrl;
        ClientHost.Instance.StartRoutine(Instance.VersionFileRoutine($"{baseUrl}/version.txt", $"{baseUrl}/version.xml"));
    }

    private IEnumerator VersionFileRoutine(string textUrl, string xmlUrl)
    {
        using (WebRequest text = RequestFresh(textUrl))
        {
            yield return text;
            if (text.HasFailed)
                Log.Warning($"{textUrl}: {text.Error}");
            else
                _reply.versionTxtText = text.Text;
        }
        using WebRequest xml = RequestFresh(xmlUrl);
        yield return xml;
        if (xml.HasFailed)
            Log.Warning($"{xmlUrl}: {xml.Error}");
        else
        {
            _reply.versionXmlText = xml.Text;
            _isPending = false;
        }
    }

    private static WebRequest RequestFresh(string url)
    {
        string address = FreshAddress.Of(url);
        Log.Warning("https download = " + address);
        return WebRequest.Get(address);
    }
}
