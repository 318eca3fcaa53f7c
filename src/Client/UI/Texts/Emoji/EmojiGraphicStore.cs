/*
 * Keeps spare emoji graphics as children of one object, which Take makes with a full batch when
 * there is none.
 */
namespace Client.UI.Texts.Emoji;

/// <summary>A pool of graphics, made a few at once.</summary>
public sealed class EmojiGraphicStore(string name, int batch)
{
    private GameObject? _store; // goes with its scene

    public EmojiSpriteGraphic Take(Transform parent)
    {
        if (!_store.Exists())
        {
            _store = new(name, typeof(Engine.UI.RectTransform));
            for (int i = 0; i < batch; i++)
                EmojiSpriteGraphic.Create(_store.Transform);
        }
        // An empty store isn't filled again: with a batch of 4, the fifth graphic is made right
        // under its parent.
        if (_store.Transform.ChildCount == 0)
            return EmojiSpriteGraphic.Create(parent);
        EmojiSpriteGraphic graphic = _store.Transform.GetChild(0).GameObject.GetComponent<EmojiSpriteGraphic>()!;
        graphic.MoveTo(parent);
        return graphic;
    }
}
