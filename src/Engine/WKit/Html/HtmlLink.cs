namespace Engine.WKit.Html;

/// <summary>Characters of a text that can be clicked, from one up to another.</summary>
/// <param name="Param">What the link stands for.</param>
/// <param name="Color">None: the label's own.</param>
internal readonly record struct HtmlLink(string Param, int Start, int End, Color32? Color);
