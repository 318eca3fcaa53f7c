using Client.Actors.Looks;
using Client.Cameras.Previews;
using Client.Res.Files;
using Client.UI;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Tools.Plots.Records;
using Tools.Stages;

namespace Tools.Plots;

/// <summary>Sets the stage for plots: a speaker, the interface of dialogues, and the controls to look through the game's plots.</summary>
public sealed class PlotStage : ScriptComponent
{
    private readonly List<string> _names = [];
    private PlotMgr _plot = null!; // from the start on
    private PlayerCamController? _eye;
    private GameObject? _panel, _speaker;
    private Slider? _clock;
    private string _speakerPath = "";
    private int _shown;

    public override void OnStart()
    {
        PlayerFaceAnimLua.LoadFace = PlotDataExporter.LoadFaceConfig;
        PlotDataExporter.LoadTables();
        _names.AddRange(PlotDataExporter.ListPlotConfigs().Order(StringComparer.Ordinal));
        StageOpener.SetAir();
        _eye = PlotDataExporter.LoadAsset<GameObject>("arts/skill/place")?.Clone().GetComponentInChildren<PlayerCamController>();
        _panel = PlotDataExporter.LoadAsset<GameObject>("arts/ui/plot_stage")?.Clone(GUIRoot.GetEUIRootObj().Transform);
        _plot = GameObject.GetOrAddComponent<PlotMgr>();
        _plot.SetUi(_panel);
        _plot.SetspeakOther(Part("aside"));
        Bind("back", () => Open(_shown - 1));
        Bind("play", () => _plot.Play());
        Bind("stop", () => _plot.Stop());
        Bind("next", () => Open(_shown + 1));
        _clock = Part("clock")?.GetComponent<Slider>();
        _clock.IfExists()?.OnValueChanged.AddListener(Scrub);
        CallLater(() => Open(0), 0f); // the eye opens with the next frame
    }

    public override void OnFrame()
    {
        if (PlotMgr.m_isRuning && _plot.runningTime >= _plot.stayTime)
            _plot.Stop();
        _clock.IfExists()?.SetValueWithoutNotify(_plot.runningTime);
    }

    /// <summary>Shows a plot and plays it; behind the last one comes the first.</summary>
    private void Open(int index)
    {
        if (_names.Count == 0)
            return;
        _shown = (index + _names.Count) % _names.Count;
        Write("file", $"{_names[_shown]}.lua");
        if (PlotDataExporter.LoadPlotConfig(_names[_shown]) is not { } data)
            return;
        _plot.Stop();
        ResPathRecord? speaker = PlotDataExporter.FindMonster(data.monsterId);
        if (speaker is not null)
            SetSpeaker(speaker.resPath);
        _plot.ReadPlotData(data);
        _clock.IfExists()?.MaxValue = _plot.stayTime;
        Write("dialog/name", speaker?.name ?? "");
        Write("dialog/line", PlotDataExporter.GetLanguageText($"{data.contentId}"));
        Part("moduleparent/picture")?.GetComponent<RawImage>()?.Texture = _plot.playerImageRes;
        _plot.Play();
    }

    private void SetSpeaker(string path)
    {
        if (path == _speakerPath || PlotDataExporter.LoadAsset<GameObject>(path) is not { } model)
            return;
        _speaker.IfExists()?.Destroy();
        _speakerPath = path;
        _speaker = model.Clone(Vector3.Zero, Rotations.FromEuler(0f, 180f, 0f)); // towards the sun
        _plot.SetPlayer(_speaker);
        if (!_eye.Exists() || _eye.cameraController is not { } view)
            return;
        view.target = _speaker.Transform;
        view.targetOffset = new(0f, 0.85f, 0f); // leaves room for the line below
        view.autoRotate = false;
        view.defaultFollowDistance = 3f * StageView.Further();
        (view.targetYaw, view.targetPitch) = (304f, 6f);
        view.ForcePosition();
    }

    private void Scrub(float time)
    {
        PlotMgr.m_isRuning = false;
        _plot.SetRunningTime(time);
    }

    private void Bind(string button, Action click) => Part("controls/" + button)?.GetComponent<Button>()?.OnClick.AddListener(click);

    private void Write(string part, string text) => Part(part)?.GetComponent<Text>()?.Content = text;

    private GameObject? Part(string path) => _panel.Exists() ? _panel.Transform.Find(path)?.GameObject : null;
}
