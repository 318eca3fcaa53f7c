/*
 * Collects the components that follow this one on its object, switches them off and then enables
 * one at a time, four seconds each, round and round. It also hangs a wall of 200 lantern copies,
 * registered with one renderer.
 */
using Client.Fx.Surfaces;
using Client.PostProcessing.Blurs;
using Engine.UI.Elements;

namespace Tools.Stages;

/// <summary>Shows the effects that its camera has behind this component, one after the other.</summary>
public sealed class EffectSamples : ScriptComponent
{
    private const float Seconds = 4f; // for each

    public Text? caption;

    /// <summary>What many equal lanterns are copies of; all are drawn at once.</summary>
    public GameObject? lantern;

    private readonly List<Behaviour> _effects = [];
    private int _shown = -1;
    /// <summary>
    /// Starts at zero, so the first frame already shows the first effect.
    /// </summary>
    private float _left;

    public override void OnStart()
    {
        _effects.AddRange(GameObject.GetComponents<Behaviour>().SkipWhile(component => component != this).Skip(1));
        _effects.ForEach(static effect => effect.Enabled = false);
        // Must follow the collecting: the renderer added here would otherwise count as an effect
        // and be switched off.
        HangLanterns();
    }

    public override void OnFrame()
    {
        _left -= Clock.FrameTime;
        if (_left <= 0f)
            ShowNext();
    }

    public void ShowNext()
    {
        if (_effects.Count == 0)
            return;
        if (_shown >= 0)
            _effects[_shown].Enabled = false;
        // From -1 the first step gives 0; after the last effect it wraps to 0 again.
        _shown = (_shown + 1) % _effects.Count;
        _effects[_shown].Enabled = true;
        if (_effects[_shown] is ImageEffectRadialBlur blur)
            blur.PlayRadialBlurExr(Seconds / 2f, step: 0.003f, strength: 0.14f); // is seen only while it plays
        caption?.Content = $"{_shown + 1} / {_effects.Count}   {_effects[_shown].GetType().Name}   ·   T and R play a bonus";
        _left = Seconds;
    }

    private void HangLanterns()
    {
        InstanceeRender all = GameObject.AddComponent<InstanceeRender>();
        for (int i = 0; i < 200; i++)
        {
            GameObject copy = lantern!.Clone();
            copy.SetActive(true);
            // Twenty to a row, ten rows, each higher and further along Z: copy 45 is column 5 of
            // row 2, offset (8, 2.4, 6).
            copy.Transform.Position = lantern.Transform.Position + new Vector3(i % 20 * 1.6f, i / 20 * 1.2f, i / 20 * 3f);
            all.RegisterToInstnceRender(copy, i);
        }
    }
}
