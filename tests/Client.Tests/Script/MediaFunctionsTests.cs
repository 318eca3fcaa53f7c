/*
 * Plays cutscenes, media and their sounds through GameUtil's Lua functions and checks the engine
 * components behind them. One object is shared by both sides: the _scene field here and the global
 * scene in Lua. It starts bare, and each test adds the components it needs before running scripts.
 * Time passes only when a test runs a frame of the world.
 */
using Client.Drama.Sequences;
using Client.Script;
using Client.Tests.Lua;
using Engine.Audio;
using Engine.Movies;
using Engine.Particles;
using Engine.Sequences;

namespace Client.Tests.Script;

public sealed class MediaFunctionsTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();
    private readonly GameObject _scene = new("scene");

    public MediaFunctionsTests()
    {
        // GameUtil is registered first; the object can then be looked up by name because the field
        // initialisers have already created it.
        GameUtil.Register(_scripts.L);
        _scripts.Run("scene = GameObject.Find('scene')");
    }

    public void Dispose()
    {
        _world.Dispose();
        _scripts.Dispose();
    }

    [Theory]
    [InlineData("GameUtil.PlayCG(scene)", "nil")]
    [InlineData("GameUtil.CutSceneControl(scene, 1)", "nil")]
    [InlineData("GameUtil.IsCanSkipCG(scene)", "false")]
    [InlineData("GameUtil.IsCGPlayGameMusic(scene)", "false")]
    [InlineData("GameUtil.GetCGDelaySkipSec(scene)", "0")]
    [InlineData("GameUtil.MediaPlayerOpenFile(scene, 'x.mp4', true)", "nil")]
    [InlineData("GameUtil.MediaPlayerIsPlaying(scene)", "false")]
    [InlineData("GameUtil.MediaPlayerPlay(scene)", "0")]
    [InlineData("GameUtil.MediaPlayerStop(scene)", "nil")]
    public void ObjectsWithoutAnythingToPlayGiveNeutralAnswers(string call, string answer)
    {
        Assert.Equal(answer, _scripts.Run("return " + call));
        // Replace is case-sensitive, so in CutSceneControl(scene, 1) only the argument turns into
        // {}. A bare object is answered quietly, but a value that is no object must raise an
        // error.
        Assert.Contains("Lua traceback:", _scripts.Run($"return select(2, pcall(function() return {call.Replace("scene", "{}")} end))"));
    }

    [Fact]
    public void ScriptsPlayAndStopCutscenes()
    {
        Cutscene cutscene = AddCutscene();
        (cutscene.IsSkippable, cutscene.PlaysGameMusic, cutscene.SkipDelay) = (false, true, 2.5f);
        Assert.Equal("false true 2.5", _scripts.Run(
            "return table.concat({ tostring(GameUtil.IsCanSkipCG(scene)), tostring(GameUtil.IsCGPlayGameMusic(scene)), GameUtil.GetCGDelaySkipSec(scene) }, ' ')"));
        // Three ways to start: PlayCG, control 2 and control without a number. Control 1 stops the
        // cutscene each time, so the next way begins from a stopped one.
        foreach (string play in (string[])["GameUtil.PlayCG(scene)", "GameUtil.CutSceneControl(scene, 2)", "GameUtil.CutSceneControl(scene)"])
        {
            _scripts.Run(play);
            Assert.True(cutscene.IsPlaying);
            _scripts.Run("GameUtil.CutSceneControl(scene, 1)");
            Assert.False(cutscene.IsPlaying);
        }
    }

    [Fact]
    public void CutsceneWaitsWhileSomebodyTypes()
    {
        Cutscene cutscene = AddCutscene();
        ParticleSystem particles = _scene.AddComponent<ParticleSystem>();
        cutscene.Play();
        _world.RunFrame(1f);
        // The call lacks its third argument and raises an error, yet the next line finds the
        // cutscene stopped and the particles frozen: the pause happens before that argument is
        // checked.
        Assert.Contains("param 3", _scripts.Run("return select(2, pcall(GameUtil.InputFieldPopUpHandle, scene, 0))")); // no comments run over it
        Assert.Equal((false, 0f), (cutscene.IsPlaying, particles.SimulationSpeed));
        _scripts.Run("GameUtil.InputFieldHideHandle(scene, 0, scene)");
        // Time is still 1, so the cutscene goes on from where it stopped instead of starting over.
        Assert.Equal((true, 1f, 1f), (cutscene.IsPlaying, particles.SimulationSpeed, cutscene.Time));
    }

    /// <summary>
    /// The sound's own volume of 0.5 is multiplied by one of the two cutscene volumes. Music takes
    /// the first, 0.5 * 0.5 = 0.25; other sounds take the second, 0.5 * 0.2 = 0.1.
    /// </summary>
    [Theory, InlineData(false, 0.1f), InlineData(true, 0.25f)]
    public void SoundsOfCutscenesHaveTheirOwnVolumes(bool isMusic, float volume)
    {
        Cutscene cutscene = AddCutscene();
        SoundAction sound = _scene.AddComponent<SoundAction>();
        (sound.Source, sound.Duration, sound.Volume) = (_scene.AddComponent<AudioSource>(), 5f, 0.5f);
        _scene.AddComponent<CinemaAudioEx>().m_isMusic = isMusic;
        _scripts.Run("GameUtil.SetCGVolume(0.5, 0.2)");
        cutscene.Play();
        _world.RunFrame(0.1f);
        // The volume was applied during the frame, so setting both back to 1 does not change what
        // is asserted next.
        _scripts.Run("GameUtil.SetCGVolume(1, 1)");
        Assert.Equal(volume, sound.Source.Volume);
    }

    private Cutscene AddCutscene()
    {
        // Ten seconds outlast the single frame of at most one second that a test runs, so the
        // cutscene can't end by itself.
        _scene.AddComponent<ShowAction>().Duration = 10f;
        return _scene.AddComponent<Cutscene>();
    }
}
