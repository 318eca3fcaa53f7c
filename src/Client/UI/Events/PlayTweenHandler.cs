/*
 * Hands its listener the WKPlayTween concerned and takes no result back.
 */
using Engine.WKit.Tweens;

namespace Client.UI.Events;

public delegate void PlayTweenHandler(WKPlayTween tweens);
