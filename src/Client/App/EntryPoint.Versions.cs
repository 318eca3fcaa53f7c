/*
 * Downloads version.txt and version.xml from one server and hands their text to DirClient.
 * GetVersonFile stores the base address at once and only starts the routine, so it returns before
 * both files have been fetched.
 */
using System.Collections;
using Client.Net.Session;
using Client.Update.Program;
using Engine;
using Engine.Web;

namespace Client.App;

/// <remarks>Fetches the files that tell the newest version.</remarks>
public sealed partial class EntryPoint
{
    /// <summary>Asks a server for its two version files; <see cref="DirClient"/> gets them.</summary>
    public void GetVersonFile(string baseUrl)
    {
        patchWebUrl = baseUrl;
        StartRoutine(VersionFileRoutine($"{baseUrl}/version.txt", $"{baseUrl}/version.xml"));
    }

    private static IEnumerator VersionFileRoutine(string textUrl, string xmlUrl)
    {
        DirClient client = DirClient.Instance;
        // The block disposes of the first request before the second begins.
        using (WebRequest text = RequestFresh(textUrl))
        {
            yield return text;
            // A failure is only logged: DirClient gets no text from this file, and the xml file is
            // still asked for.
            if (text.HasFailed)
                Log.Warning($"{textUrl}: {text.Error}");
            else
                client.SetVersionTxt(text.Text);
        }
        using WebRequest xml = RequestFresh(xmlUrl);
        yield return xml;
        if (xml.HasFailed)
            Log.Warning($"{xmlUrl}: {xml.Error}");
        else
            client.SetVersionXml(xml.Text);
    }

    private static WebRequest RequestFresh(string url)
    {
        string address = url + GameUpdater.CacheBreaker();
        Log.Warning("https download = " + address);
        return WebRequest.Get(address);
    }
}
