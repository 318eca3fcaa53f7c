using Client.Drama.Movies;
using Engine.Audio;
using Engine.Movies;
using Engine.Sequences;

namespace Bindings;

// Sound
[Bind(typeof(AudioClip))]
[Bind(typeof(AudioListener))]
[Bind(typeof(AudioSource))]

// Movies
[Bind(typeof(MediaPlayer))]
[Bind(typeof(MediaControl))]
[Bind(typeof(MoviePlayer))]
[Bind(typeof(PlayMovieMgr))]

// Cutscenes
[Bind(typeof(Cutscene))]
public sealed partial class BoundClasses;
