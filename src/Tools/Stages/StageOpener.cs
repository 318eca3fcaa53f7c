using Client.Core;
using Client.Lua;
using Client.Skills.Acts;
using Client.UI;
using Engine.Rendering;
using Engine.UI.Canvases;
using Engine.UI.Layout;
using Engine.WKit.Panels;

namespace Tools.Stages;

/// <summary>Sets a stage for developers from the game's packages, which a scene itself can't name.</summary>
public sealed class StageOpener : ScriptComponent
{
    /// <summary>Templates in their order. An object "panel" at the top of one belongs to the interface, or to that of the toolkit if it is a panel of that.</summary>
    public List<string> parts = [];

    /// <summary>The module of the scripts that plays on the stage, if one does.</summary>
    public string script = "";

    /// <summary>Sets the haze and the light from the sky as the isle has them in the morning.</summary>
    public static void SetAir()
    {
        RenderSettings.Fog = true;
        RenderSettings.FogDensity = 0.0062f;
        RenderSettings.FogColor = new(0.93f, 0.86f, 0.74f);
        RenderSettings.AmbientLight = new(0.52f, 0.55f, 0.62f);
    }

    public override void OnStart()
    {
        SetAir();
        foreach (string part in parts)
        {
            if (SkillActFactory.LoadAsset<GameObject>(part) is { } template)
                Open(template.Clone());
        }
        if (script.Length > 0)
            ScriptFunction.Call("require", script);
    }

    /// <summary>Switches a part on once all of it is in place.</summary>
    private static void Open(GameObject part)
    {
        GameObject? panel = CommonUtil.FindChild(part, "panel");
        if (panel is not null)
        {
            GameObject root = panel.GetComponent<WKPanel>() is null ? GUIRoot.GetEUIRootObj() : GUIRoot.GetUIRootObj();
            panel.Transform.SetParent(root.Transform, keepWorldPlacement: false);
        }
        part.SetActive(true);
        foreach (LayoutGroup group in panel?.GetComponentsInChildren<LayoutGroup>() ?? [])
            Rebuilds.LayOutNow(group.RectTransform); // some components look where they stand as they start
    }
}
