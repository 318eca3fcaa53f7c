namespace Client.UI.Models;

public sealed partial class EUIModelAdapter
{
    /// <summary>A way to frame the character.</summary>
    [ForScripts]
    public sealed class Config
    {
        public string name = "default";

        /// <summary>The middle of the picture, from the character's feet.</summary>
        public Vector3 center;

        /// <summary>What fits into the picture, in metres.</summary>
        public float height = 2f;
    }
}
