using Engine.Audio;
using Engine.Movies;

namespace Bindings;

// Sound
[Bind(typeof(AudioClip))]
[Bind(typeof(AudioListener))]
[Bind(typeof(AudioSource))]

// Movies
[Bind(typeof(MediaPlayer))]
[Bind(typeof(MediaControl))]
[Bind(typeof(MoviePlayer))]
public sealed partial class BoundClasses;
